import { useEffect, useEffectEvent, useMemo } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { selectAuthedPersonId } from "../../../auth/state/personAuth";
import { EmptyState, ErrorState, Heading, Loader } from "../../../components";
import { type AppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { selectCurrentLanguages } from "../../../core/i18n";
import { t } from "../../../core/translator";
import { useLiveQuery } from "../../../graphql/client";
import { clock } from "../../../platform/clock";
import { ListInstanceRow } from "../../components/ListInstanceRow";
import { useOpenListId } from "../../routes";
import type { ListInstancesColumnQuery } from "./__generated__/ListInstancesColumnQuery.graphql";
import { groupByDay } from "./groupByDay";

const query = graphql`
  query ListInstancesColumnQuery(
    $listFilter: ListInstancesFilter
    $listSortOrder: OrderListInstancesInput
    $mode: ModeInput
    $languageCodes: [String!]
  ) {
    listInstances(filter: $listFilter, sortOrder: $listSortOrder, mode: $mode) {
      id
      deadlineTimestamp
      completionTimestamp
      ...ListInstanceRow_listInstance
    }
  }
`;

const TABLES = ["ListInstance", "ItemResult", "ListTemplate"];
const BY_DEADLINE = { orderBy: "deadlineTimestamp", orderDirection: "ASC" };
/** Lists appear at a time of day, which no change of data announces. */
const DISPLAY_CHECK_INTERVAL = 30_000;

/** The lists that are there to be done, by the day on which they are due. */
export const ListInstancesColumn = () => {
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  const languageCodes = useSelector(selectCurrentLanguages).slice(0, 1);
  const { data, error, retry } = useLiveQuery<ListInstancesColumnQuery>(
    query,
    {
      listFilter: { mode: "ALL", listType: "TASK", isShareAll: isSignedIn ? undefined : true },
      listSortOrder: BY_DEADLINE,
      languageCodes,
    },
    TABLES,
  );
  const checkDisplay = useEffectEvent(retry);
  useEffect(() => {
    const timer = clock.setInterval(() => checkDisplay(), DISPLAY_CHECK_INTERVAL);
    return () => clock.clearInterval(timer);
  }, []);

  const lists = data?.listInstances;
  // A list leaves the column at once when it is submitted.
  const rows = useMemo(
    () => groupByDay((lists ?? []).filter(({ completionTimestamp }) => !completionTimestamp)),
    [lists],
  );
  const openListId = useOpenListId();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.column}>
      <View style={styles.bar}>
        <Heading variant="h6">{t("All lists")}</Heading>
      </View>
      {lists ? (
        <FlatList
          data={rows}
          extraData={openListId}
          keyExtractor={(row) => ("headerText" in row ? row.headerText : row.id)}
          renderItem={({ item: row }) =>
            "headerText" in row ? (
              <View style={styles.group}>
                <Heading level={2} variant="subtitle2" style={styles.groupText}>
                  {row.headerText}
                </Heading>
              </View>
            ) : (
              <ListInstanceRow listInstance={row} isSelected={row.id === openListId} />
            )
          }
          ListEmptyComponent={
            <EmptyState
              icon="check-circle-outline"
              header={t("Nothing to do right now")}
              caption={t("Lists appear here when it is time for them.")}
            />
          }
        />
      ) : error ? (
        <ErrorState header={t("The lists could not be read")} onRetry={retry} />
      ) : (
        <Loader delay={300} />
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    column: { flex: 1, backgroundColor: colors.surface },
    bar: {
      minHeight: 56,
      justifyContent: "center",
      paddingHorizontal: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    group: {
      minHeight: 33,
      justifyContent: "center",
      paddingHorizontal: 16,
      backgroundColor: colors.gray100,
    },
    groupText: { color: colors.textMuted },
  });

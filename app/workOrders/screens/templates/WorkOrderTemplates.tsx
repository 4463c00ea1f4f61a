/*
 * Lets a person choose the template from which a new work order is made. One live query brings the
 * active templates by name, and getFilteredTemplates narrows them on the device as the search text
 * changes, so typing asks nothing new of the query. Choosing a row leads to the creation screen,
 * and a single remaining template leads there without a tap. The text and the open state of the
 * search field are kept apart, which lets the list stay narrowed while the field is closed.
 */
import { useEffect, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Divider, EmptyState, ListItem, ROWS_COLUMN, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { CREATE_WORK_ORDER, WORK_ORDER_INSTANCES, withId } from "../../../items/navigation/paths";
import { ListErrorState } from "../../../lists/components/ListErrorState";
import { ListTemplatesHeader } from "../../../lists/components/ListTemplatesHeader";
import { OwnPage } from "../../../lists/components/OwnPage";
import { useHistory, useWayBack } from "../../../router";
import { SearchEmptyState } from "../../components/SearchEmptyState";
import type { WorkOrderTemplatesQuery } from "./__generated__/WorkOrderTemplatesQuery.graphql";
import { getFilteredTemplates } from "./getFilteredTemplates";

/**
 * Of the properties only the ids are asked for, since getFilteredTemplates looks at nothing but
 * whether there are any.
 */
const query = graphql`
  query WorkOrderTemplatesQuery(
    $templatesFilter: WorkOrderTemplatesFilter
    $sortOrder: OrderWorkOrderTemplatesInput
    $mode: ModeInput
  ) {
    workOrderTemplates(filter: $templatesFilter, sortOrder: $sortOrder, mode: $mode) {
      id
      name
      properties {
        id
      }
    }
  }
`;

/**
 * Stands outside the component, so each render passes the same object. The filter keeps the order
 * of its input, so the rows stay sorted by name.
 */
const ACTIVE_BY_NAME = {
  templatesFilter: { isActive: true },
  sortOrder: { orderBy: "name", orderDirection: "ASC" },
};

/** The templates from which a work order can be made. */
export const WorkOrderTemplates = () => (
  <OwnPage title={t("Work Order Templates")} start={WORK_ORDER_INSTANCES}>
    <TemplateChoice />
  </OwnPage>
);

const TemplateChoice = () => {
  const { colors } = useAppTheme();
  const history = useHistory();
  const [search, setSearch] = useState("");
  const [isSearching, setIsSearching] = useState(true);
  const result = useLiveQuery<WorkOrderTemplatesQuery>(query, ACTIVE_BY_NAME);
  // Closing the search field keeps the search, and opening it shows the text again.
  const changeSearch = (text: string | null) => {
    // While the field is closed, a text passed here only opens it: an empty text from the header
    // must not wipe out the kept search. While it is open, an empty text does clear the search.
    if (isSearching && text !== null) setSearch(text);
    setIsSearching(text !== null);
  };
  const close = () => history.goBack();
  useWayBack(close);
  const templates = result.data && getFilteredTemplates(result.data.workOrderTemplates ?? [], search);
  // The only template is chosen by itself.
  const onlyId = !search && templates?.length === 1 ? templates[0]?.id : undefined;
  // Waits for an empty search, otherwise typing "pest" would leave one match and jump away in the
  // middle of the word. The entry is replaced, because going back to this one would lead forward
  // again at once.
  useEffect(() => {
    if (onlyId !== undefined) history.replace(withId(CREATE_WORK_ORDER, onlyId));
  }, [onlyId, history]);
  return (
    <View style={[styles.fill, { backgroundColor: colors.surface }]}>
      <View style={styles.column}>
        <ListTemplatesHeader
          title={t("Work Order Templates")}
          search={isSearching ? search : null}
          isSearchKept={search !== ""}
          onSearch={changeSearch}
          onBack={isSearching ? () => setIsSearching(false) : undefined}
          onClose={close}
        />
        <QueryState
          query={result}
          data={templates}
          empty={search ? <SearchEmptyState /> : <NoTemplates />}
          failed={<ListErrorState onRetry={result.retry} />}
        >
          {(rows) => (
            <FlatList
              data={rows}
              keyExtractor={({ id }) => id}
              renderItem={({ item: { id, name } }) => (
                <ListItem
                  title={name ?? ""}
                  left="clipboard-check-outline"
                  onPress={() => history.push(withId(CREATE_WORK_ORDER, id))}
                />
              )}
              ItemSeparatorComponent={Divider}
              keyboardShouldPersistTaps="handled"
              bounces={false}
              showsVerticalScrollIndicator={false}
            />
          )}
        </QueryState>
      </View>
    </View>
  );
};

/**
 * Also appears when active templates exist but none has properties, as the filter has dropped them
 * all.
 */
const NoTemplates = () => (
  <EmptyState
    header={t("No templates available.")}
    caption={t("Admins can add work order templates on the Kevra Web Portal.")}
  />
);

const styles = StyleSheet.create({ fill: { flex: 1 }, column: { ...ROWS_COLUMN, flex: 1 } });

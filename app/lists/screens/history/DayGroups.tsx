import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { onLocalDay } from "../../../core/time";
import { getRangeOfDays } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { getConnectionNodes } from "../../../graphql/client";
import { usePages } from "../../../graphql/client/usePages";
import { useHistory } from "../../../router";
import type { DayGroupsQuery } from "./__generated__/DayGroupsQuery.graphql";
import { ColumnHeader } from "./ColumnHeader";
import { GroupList } from "./GroupList";
import { writeDay } from "./locationDays";
import { ReviewPageColumnLayout } from "./ReviewPageColumnLayout";
import { openGroup, useHistoryRoute } from "./useHistoryRoute";

const query = graphql`
  query DayGroupsQuery($filter: ListInstanceStatsFilter, $mode: ModeInput, $first: Int, $after: String) {
    allListInstanceStats(filter: $filter, mode: $mode, first: $first, after: $after) {
      edges {
        node {
          instanceDate
          instanceCount
        }
      }
      pageInfo {
        hasNextPage
        endCursor
      }
    }
  }
`;

/** The days on which there are lists, within the chosen range. */
export const DayGroups = () => {
  const history = useHistory();
  const { route, isSignedIn, groupsFilter, timezone } = useHistoryRoute();
  const { pages, loadMore, renderFooter, ...result } = usePages<DayGroupsQuery>(
    query,
    { filter: { ...groupsFilter, groupByType: "DAY" } },
    ({ allListInstanceStats }) => allListInstanceStats?.pageInfo,
    { online: true, skip: !isSignedIn },
  );
  const days = pages.flatMap((page) => getConnectionNodes(page.allListInstanceStats));

  // The server counts the location's days and only lists within the range, so this asks for the same lists.
  const openDay = (day: string) => {
    const [from, to] = route.dateRange;
    const [start, end] = getRangeOfDays(day, day, timezone);
    openGroup(history, { selectedDateRange: [Math.max(start, from), Math.min(end, to)] });
  };
  return (
    <ReviewPageColumnLayout query={result} rows={days}>
      {(rows) => (
        <View style={styles.fill}>
          <ColumnHeader title={t("Grouped by Day")} />
          <GroupList
            groups={rows.flatMap(({ instanceDate, instanceCount }) => {
              if (!instanceDate || !instanceCount) return [];
              return {
                id: instanceDate,
                title: writeDay(onLocalDay(instanceDate)),
                count: `${instanceCount} ${instanceCount === 1 ? t("List") : t("Lists")}`,
                open: () => openDay(instanceDate),
              };
            })}
            {...{ loadMore, renderFooter }}
          />
        </View>
      )}
    </ReviewPageColumnLayout>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });

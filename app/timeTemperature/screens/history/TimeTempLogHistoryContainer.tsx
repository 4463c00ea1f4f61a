/*
 * Lists the processes whose start falls in a range read from the address, beside the summary of
 * the one picked. The outer component decides between a locked screen and the list according to
 * whether a person is signed in. The list keeps no state of its own for range or selection: the
 * query string holds the range, the path holds the selected id, and a tap on a row changes the
 * path. That new path comes back in as selectedId, which marks the row and fills the content side
 * of the drawer frame.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useAtSignOut } from "../../../auth/components/useAtSignOut";
import { EmptyState } from "../../../components";
import { SideColumn } from "../../../components/SideColumn";
import { ResponsiveSideDrawerFrame } from "../../../components/SideDrawerFrame";
import { serialiseError } from "../../../core/logging";
import { t } from "../../../core/translator";
import { getConnectionNodes, QueryState } from "../../../graphql/client";
import { usePages } from "../../../graphql/client/usePages";
import {
  getWorkflowInstanceIdFromPath,
  injectAdditionalParams,
  TIME_TEMP_LOG_HISTORY,
  withId,
} from "../../../items/navigation/paths";
import { useRangeOfToday } from "../../../items/navigation/useRangeOfToday";
import { ListInfoBar } from "../../../lists/components/columns/ListInfoBar";
import { LockedState } from "../../../lists/components/columns/LockedState";
import { TroubleShootingState } from "../../../lists/components/columns/TroubleShootingState";
import { useHistory, useLocation } from "../../../router";
import { TIME_TEMP_ROOT } from "../../../router/paths";
import { parseQuery } from "../../../router/queryString";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import type { TimeTempLogHistoryContainer_online_Query } from "./__generated__/TimeTempLogHistoryContainer_online_Query.graphql";
import { WorkflowInstanceItem } from "./WorkflowInstanceItem";
import { WorkflowInstanceSummaryContainer } from "./WorkflowInstanceSummaryContainer";

/**
 * Each row's fields come from the fragment that WorkflowInstanceItem declares, so this query
 * itself asks only for the id, used as list key and for navigation. usePages is handed pageInfo to
 * find out whether and where to go on.
 */
const query = graphql`
  query TimeTempLogHistoryContainer_online_Query(
    $first: Int
    $after: String
    $mode: ModeInput!
    $filter: WorkflowInstancesFilter
    $sortOrder: OrderWorkflowInstancesInput
  ) {
    allWorkflowInstances(first: $first, after: $after, mode: $mode, filter: $filter, sortOrder: $sortOrder) {
      edges {
        node {
          id
          ...WorkflowInstanceItem_workflowInstance
        }
      }
      pageInfo {
        hasNextPage
        endCursor
      }
    }
  }
`;

/**
 * The order is part of the query, so later pages continue it and the rows need no sorting here.
 */
const NEWEST_FIRST = { orderBy: "startTimestamp", orderDirection: "DESC" };
/**
 * Lets 1700000000 through and turns text such as "abc", null or a missing value into undefined, so
 * a bound in the filter is a number or absent.
 */
const numberOrNothing = (value: unknown) => (typeof value === "number" ? value : undefined);

/**
 * Shows the finished processes that began on the days given in the route. At a sign-out the next person finds those that run,
 * since these would be locked.
 */
export const TimeTempLogHistoryContainer = () => {
  const history = useHistory();
  // Replacing the entry, instead of pushing one, keeps this screen from being the step that "back"
  // leads to after the sign-out.
  useAtSignOut(() => history.replace(TIME_TEMP_ROOT));
  useRangeOfToday();
  const selectedId = getWorkflowInstanceIdFromPath(useLocation().pathname);
  // Processes is mounted only for a signed-in person, so its query does not run while the locked
  // state shows.
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  return (
    <View style={styles.fill}>
      {isSignedIn ? (
        <Processes selectedId={selectedId} />
      ) : (
        <>
          <ListInfoBar isInstanceSelected={false} />
          <LockedState listCategory="REVIEW" />
        </>
      )}
    </View>
  );
};

/**
 * Takes the selection as a prop but reads the range itself, because the same query string feeds
 * the filter and every path that a tap opens.
 */
const Processes = ({ selectedId }: { readonly selectedId: string | null }) => {
  const history = useHistory();
  const { search } = useLocation();
  const { startedAfterTimestamp, startedBeforeTimestamp } = parseQuery(search);
  // The rest of the hook's result, among it error, retry and offline, stays together in one object
  // that QueryState can take as its query.
  const { pages, loadMore, renderFooter, ...result } = usePages<TimeTempLogHistoryContainer_online_Query>(
    query,
    {
      filter: {
        startedAfterTimestamp: numberOrNothing(startedAfterTimestamp),
        startedBeforeTimestamp: numberOrNothing(startedBeforeTimestamp),
      },
      sortOrder: NEWEST_FIRST,
    },
    ({ allWorkflowInstances }) => allWorkflowInstances?.pageInfo,
    { online: true },
  );
  // Joins the pages into one list in loading order: pages of 20 and 5 nodes give 25 rows.
  const processes = pages.flatMap((page) => getConnectionNodes(page.allWorkflowInstances));
  // Carries the query string along. Without it the opened path would lose the range and the list
  // beside the summary would ask for other processes.
  const open = (id: string) =>
    history.push(
      injectAdditionalParams({
        path: withId(`${TIME_TEMP_LOG_HISTORY}/workflowInstance`, id),
        search,
      }),
    );
  // Built once and placed below either in the drawer or alone. The selection goes to the list as
  // extraData too, since it is not part of the row data and a change of it has to redraw the rows.
  const column = (
    <QueryState
      query={result}
      data={processes}
      empty={
        <EmptyState
          icon="gauge-empty"
          header={t("Nothing completed, yet...")}
          caption={t("Processes will display here when they are finished.")}
        />
      }
      failed={<TroubleShootingState error={serialiseError(result.error).message} retry={result.retry} />}
      offline={t("Viewing Graphs requires an internet connection.")}
      needsConnection
    >
      {(rows) => (
        <FlatList
          data={rows}
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => (
            <WorkflowInstanceItem
              workflowInstance={item}
              selected={item.id === selectedId}
              onPress={() => open(item.id)}
            />
          )}
          extraData={selectedId}
          onEndReached={loadMore}
          ListFooterComponent={renderFooter()}
          showsVerticalScrollIndicator={false}
          bounces={false}
        />
      )}
    </QueryState>
  );
  // An id in the path does not count as open while offline, so the info bar and the layout both
  // fall back to the list column with its offline text.
  const isOpen = selectedId !== null && !result.offline;
  // Without processes there is nothing to select, so the column takes the whole screen.
  const isSplit = isOpen || (processes.length > 0 && !result.offline);
  // With three rows and no selection the frame shows the prompt to select; with a selected id and
  // no rows it still shows the summary. The key on the summary mounts a new one for each id, so
  // nothing held for one process carries over to the next.
  return (
    <>
      <ListInfoBar isInstanceSelected={isOpen} />
      {isSplit ? (
        <ResponsiveSideDrawerFrame
          drawer={<SideColumn>{column}</SideColumn>}
          selectedItemId={selectedId}
          content={
            selectedId === null ? (
              <EmptyState
                icon="sun-snowflake"
                header={t("Select a process.")}
                caption={t("Handling food safely protects you and your customers.")}
              />
            ) : (
              <WorkflowInstanceSummaryContainer key={selectedId} id={selectedId} />
            )
          }
        />
      ) : (
        column
      )}
    </>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });

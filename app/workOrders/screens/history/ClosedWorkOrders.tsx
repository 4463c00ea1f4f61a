/*
 * Shows the closed work orders that match a search as a column that loads page by page, with the
 * selected one beside it. The pages are flattened into one list for the column, and the router
 * picks the content from the path: the history of an item, one work order, or a hint that none is
 * selected. The search text and the selected id come in as props, so the component keeps no state
 * of its own.
 */
import { graphql } from "react-relay";
import { EmptyState } from "../../../components";
import { SideColumn } from "../../../components/SideColumn";
import { t } from "../../../core/translator";
import { getConnectionNodes, QueryState } from "../../../graphql/client";
import { usePages } from "../../../graphql/client/usePages";
import { WORK_ORDER_HISTORY } from "../../../items/navigation/paths";
import { SideDrawer } from "../../../lists/components/SideDrawer";
import { type RouteEntry, Routes, useParams } from "../../../router";
import { NoSelectedState } from "../../components/NoSelectedState";
import { SearchEmptyState } from "../../components/SearchEmptyState";
import { useSendChanges } from "../../components/useSendChanges";
import { WorkOrderInstanceListView } from "../../components/WorkOrderInstanceListView";
import { WorkOrderPropertyHistory } from "../properties/WorkOrderPropertyHistory";
import type { ClosedWorkOrdersQuery } from "./__generated__/ClosedWorkOrdersQuery.graphql";
import { WorkOrderInstanceHistory } from "./WorkOrderInstanceHistory";

/**
 * The `pageInfo` is what paging runs on: `endCursor` of one page goes into `$after` of the next.
 * With pages of 20, the second request asks for what comes after the first 20.
 */
const query = graphql`
  query ClosedWorkOrdersQuery(
    $filter: WorkOrderInstancesFilter
    $sortOrder: OrderWorkOrderInstancesInput
    $mode: ModeInput
    $first: Int
    $after: String
  ) {
    allWorkOrderInstances(filter: $filter, sortOrder: $sortOrder, mode: $mode, first: $first, after: $after) {
      edges {
        node {
          id
          ...WorkOrderInstanceItem_instance @arguments(withPosts: false)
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
 * The key mounts a new screen for each id, so that nothing held for one work order shows up under
 * another.
 */
const ClosedWorkOrder = () => {
  const { workOrderInstanceId: id = "" } = useParams<"workOrderInstanceId">();
  return <WorkOrderInstanceHistory key={id} id={id} />;
};

const CONTENT: readonly RouteEntry[] = [
  // Comes before the next route, which would take "items" for an id.
  { path: `${WORK_ORDER_HISTORY}/items/:itemId`, exact: true, component: WorkOrderPropertyHistory },
  { path: `${WORK_ORDER_HISTORY}/:workOrderInstanceId`, component: ClosedWorkOrder },
];

const NEWEST_FIRST = { orderBy: "displayTimestamp", orderDirection: "DESC" };

interface Props {
  readonly searchValue: string;
  readonly selectedInstanceId: string | null;
}

export const ClosedWorkOrders = ({ searchValue, selectedInstanceId }: Props) => {
  // Sends what still waits on this device, since a work order that was just closed here can't be
  // in the server's list before that.
  useSendChanges();
  // The third argument tells `usePages` where this query keeps its `pageInfo`. Naming the table
  // has the list read again once changes to work orders were sent, which is how one that was
  // closed here turns up. What remains in `result` is the state of the query, for `QueryState`.
  const { pages, loadMore, renderFooter, ...result } = usePages<ClosedWorkOrdersQuery>(
    query,
    {
      filter: { isActive: true, completionStatus: "COMPLETE", searchString: searchValue },
      sortOrder: NEWEST_FIRST,
    },
    ({ allWorkOrderInstances }) => allWorkOrderInstances?.pageInfo,
    { online: true, tables: ["WorkOrderInstance"] },
  );
  // Empty while the first page loads and after a failure too, not just when nothing matches. That
  // is why `QueryState` gets the query along with the rows.
  const instances = pages.flatMap((page) => getConnectionNodes(page.allWorkOrderInstances));
  const column = (
    <QueryState
      query={result}
      data={instances}
      empty={
        searchValue === "" ? (
          <EmptyState
            icon="toolbox"
            header={t("No closed work orders.")}
            caption={t("Work orders will display here when they are closed.")}
          />
        ) : (
          <SearchEmptyState />
        )
      }
      failed={t("The closed work orders could not be read")}
      offline={t("Closed work orders are shown when there is a connection.")}
    >
      {(rows) => (
        <SideColumn>
          <WorkOrderInstanceListView
            instances={rows}
            path={WORK_ORDER_HISTORY}
            loadMore={loadMore}
            renderFooter={renderFooter}
          />
        </SideColumn>
      )}
    </QueryState>
  );
  // The column stands alone only if there are no rows and nothing is selected. With a selection
  // the drawer stays, so a work order opened straight from its path shows even if the search finds
  // nothing.
  if (instances.length === 0 && selectedInstanceId === null) return column;
  return (
    <SideDrawer
      drawer={column}
      content={<Routes routes={CONTENT} fallback={<NoSelectedState />} />}
      selected={selectedInstanceId}
    />
  );
};

/*
 * Shows the column of open work orders that match a search, newest first, with the selected one
 * beside it. A live query feeds the column, and rows that are no longer active or are completed
 * are dropped here as well. Once the first read is over, the component reports that the first
 * screen is shown and preloads the screen of a single work order. Depending on sign-in and search,
 * the column also asks for a login or offers to create a work order.
 */
import { useEffect, useMemo } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { EmptyState } from "../../../components";
import { SideColumn } from "../../../components/SideColumn";
import { firstScreenIsShown } from "../../../core/async/firstScreen";
import { t } from "../../../core/translator";
import { QueryState, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { WORK_ORDER_INSTANCES } from "../../../items/navigation/paths";
import { LIST_MODULES } from "../../../listEngine/constants";
import { ListCreator } from "../../../lists/components/columns/ListCreator";
import { ListErrorState } from "../../../lists/components/ListErrorState";
import { SideDrawer } from "../../../lists/components/SideDrawer";
import { SearchEmptyState } from "../../components/SearchEmptyState";
import { WorkOrderInstanceListView } from "../../components/WorkOrderInstanceListView";
import { ContentRoute, preloadOpenWorkOrder } from "../instance/ContentRoute";
import type { OpenWorkOrdersQuery } from "./__generated__/OpenWorkOrdersQuery.graphql";
import { getLoginText, LockedWorkOrders } from "./LockedWorkOrders";

/**
 * `isActive` and `completionTimestamp` are asked for outside the fragment because the filter below
 * reads them, and Relay would hide them inside it.
 */
const query = graphql`
  query OpenWorkOrdersQuery(
    $filter: WorkOrderInstancesFilter
    $sortOrder: OrderWorkOrderInstancesInput
    $mode: ModeInput
  ) {
    workOrderInstances(filter: $filter, sortOrder: $sortOrder, mode: $mode) {
      id
      isActive
      completionTimestamp
      ...WorkOrderInstanceItem_instance
    }
  }
`;

const NEWEST_FIRST = { orderBy: "displayTimestamp", orderDirection: "DESC" };

interface Props {
  readonly searchValue: string;
  readonly selectedInstanceId: string | null;
}

export const OpenWorkOrders = ({ searchValue, selectedInstanceId }: Props) => {
  const result = useLiveQuery<OpenWorkOrdersQuery>(query, {
    filter: { completionStatus: "INCOMPLETE", searchString: searchValue },
    sortOrder: NEWEST_FIRST,
  });
  // Keeps the last rows while the query runs again, for instance after a change of the search, so
  // the column doesn't blink. It is undefined before the first answer, and so is the filtered
  // list. In that list a row with `isActive` null stays, one with false goes, and so does one with
  // a `completionTimestamp` of 2000.
  const answer = useLatestAnswer(result)?.workOrderInstances;
  // A work order that was deleted or closed here leaves the column at once, before the query has run again.
  const instances = useMemo(
    () => answer?.filter(({ isActive, completionTimestamp }) => isActive !== false && !completionTimestamp),
    [answer],
  );
  // True after a failure too, since that also ends the loading.
  const isRead = !result.loading;
  // Waits for the end of loading, so that fetching the next screen's code doesn't compete with the
  // first one. The dependency is a boolean, so new rows alone don't run it again.
  useEffect(() => {
    if (!isRead) return;
    firstScreenIsShown();
    preloadOpenWorkOrder();
  }, [isRead]);

  // Built before the layout is chosen, since it is either the whole screen or the drawer's column.
  const column = (
    <QueryState
      query={result}
      data={instances}
      empty={
        searchValue === "" ? <WorkOrderInstancesEmptyState /> : <NothingFound searchValue={searchValue} />
      }
      failed={<ListErrorState onRetry={result.retry} />}
    >
      {(rows) => (
        <SideColumn>
          <WorkOrderInstanceListView instances={rows} path={WORK_ORDER_INSTANCES} />
          <LockedWorkOrders searchValue={searchValue} />
          <ListCreator listModules={[LIST_MODULES.WorkOrders]} />
        </SideColumn>
      )}
    </QueryState>
  );
  // An open work order stays open even when the column has become empty or fails, since somebody may be writing in it.
  if (!instances?.length && selectedInstanceId === null) return column;
  return <SideDrawer drawer={column} content={<ContentRoute />} selected={selectedInstanceId} />;
};

/**
 * Keeps the login row below the empty result, because the work order that was searched for may be
 * one that only shows after a sign-in.
 */
const NothingFound = ({ searchValue }: Pick<Props, "searchValue">) => (
  <View style={styles.fill}>
    <SearchEmptyState />
    <LockedWorkOrders searchValue={searchValue} />
  </View>
);

/**
 * Stands in for the whole column when there is no search, so it brings its own `ListCreator`. It
 * has no login row: without a sign-in the caption says the same.
 */
const WorkOrderInstancesEmptyState = () => {
  const { isAuthed } = useAuth();
  return (
    <View style={styles.fill}>
      <EmptyState
        icon="toolbox"
        header={t("No work orders in progress.")}
        caption={
          isAuthed
            ? t(
                "This is where you'll manage your open work orders. Once you create one, it will show up here.",
              )
            : getLoginText()
        }
      />
      <ListCreator listModules={[LIST_MODULES.WorkOrders]} />
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });

/*
 * Loads the work orders that match the filters page by page and draws them as a grid of cards,
 * newest first. The filters become the query's variables, the loaded pages are flattened into one
 * list, and reaching the end of the grid asks for the next page. What else the paging hook returns
 * goes to `QueryState`, which decides between the grid, the empty state and the other states.
 * Pressing a card hands its work order to the opener.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { EmptyState, Text } from "../../components";
import { ResponsiveGrid } from "../../components/ResponsiveGrid";
import { useDimensions } from "../../components/theme";
import { t } from "../../core/translator";
import { getConnectionNodes, QueryState } from "../../graphql/client";
import { usePages } from "../../graphql/client/usePages";
import type { WorkOrderDashboardInstancesQuery } from "./__generated__/WorkOrderDashboardInstancesQuery.graphql";
import { type DashboardFilters, getInstancesFilter } from "./filters";
import { InstanceCard } from "./InstanceCard";
import { useOpenWorkOrder } from "./useOpenWorkOrder";

/**
 * `location` is asked for here and not just in the card's fragment, because the opener needs its
 * id and name, and Relay shows a component just the fields that it has asked for itself.
 */
const query = graphql`
  query WorkOrderDashboardInstancesQuery(
    $first: Int
    $after: String
    $filter: WorkOrderInstancesFilter
    $sortOrder: OrderWorkOrderInstancesInput
  ) {
    allWorkOrderInstances(first: $first, after: $after, filter: $filter, sortOrder: $sortOrder) {
      edges {
        node {
          id
          location {
            id
            name
          }
          ...InstanceCard_instance
        }
      }
      pageInfo {
        totalCount
        hasNextPage
        endCursor
      }
    }
  }
`;

const NEWEST_FIRST = { orderBy: "displayTimestamp", orderDirection: "DESC" };
const PAGE_SIZE = 50;
const ONE_COLUMN = { 0: 1 };
const TWO_COLUMNS = { 0: 2 };

interface Props {
  readonly filters: DashboardFilters;
  /** How many there are without filters. Absent until that is known. */
  readonly totalCount?: number | null;
}

/** The work orders that match the filters, with their number and the number of all. */
export const WorkOrderDashboardInstances = ({ filters, totalCount }: Props) => {
  const { isMobile } = useDimensions();
  const open = useOpenWorkOrder();
  // `first` and `after` are missing from the variables because paging is left to the hook, which
  // finds the page info through the third argument.
  const { pages, loadMore, renderFooter, ...result } = usePages<WorkOrderDashboardInstancesQuery>(
    query,
    { filter: getInstancesFilter(filters), sortOrder: NEWEST_FIRST },
    ({ allWorkOrderInstances }) => allWorkOrderInstances?.pageInfo,
    { online: true, pageSize: PAGE_SIZE, tables: ["WorkOrderInstance"] },
  );
  const instances = pages.flatMap((page) => getConnectionNodes(page.allWorkOrderInstances));
  // The server's total comes before the number of loaded rows: with 60 matches and pages of 50,
  // the rows alone would say 50 until the second page is there.
  const filteredInstancesCount = pages[0]?.allWorkOrderInstances?.pageInfo.totalCount ?? instances.length;
  // Compares with null so that a total of 0 is still shown. While the total is unknown this is
  // false, which React draws as nothing.
  const count = totalCount != null && (
    <Text variant="subtitle1" role="status" style={styles.count}>
      {t("Showing %{filteredInstancesCount} of %{totalCount}", { filteredInstancesCount, totalCount })}
    </Text>
  );
  // The count stands in the empty state too, so whoever has filtered everything away still sees
  // how many work orders there are.
  return (
    <QueryState
      query={result}
      data={instances}
      empty={
        <View style={styles.fill}>
          {count}
          <EmptyState
            icon="toolbox"
            header={t("No work orders in progress.")}
            caption={t("Change your filters to see more or add one to get started.")}
          />
        </View>
      }
      offline={t("Work orders of all locations are shown when there is a connection.")}
    >
      {(rows) => (
        <View style={styles.fill}>
          {count}
          <ResponsiveGrid
            data={rows}
            keyExtractor={({ id }) => id}
            renderItem={(instance) => <InstanceCard instance={instance} onPress={() => open(instance)} />}
            breakpoints={isMobile ? ONE_COLUMN : TWO_COLUMNS}
            cellStyle={styles.cell}
            style={styles.grid}
            onEndReached={loadMore}
            ListFooterComponent={renderFooter()}
          />
        </View>
      )}
    </QueryState>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  count: { textAlign: "center", padding: 8 },
  grid: { paddingHorizontal: 8 },
  cell: { padding: 8 },
});

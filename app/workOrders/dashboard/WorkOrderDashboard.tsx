/*
 * Shows a login prompt while nobody is signed in, and otherwise a filter bar above the matching
 * work orders. One hook holds the filters and hands them to both children: the bar changes them,
 * the list queries by them. A second query counts the open work orders regardless of the chosen
 * filters, so that the list can say how many of them it shows.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { t } from "../../core/translator";
import { useLiveQuery } from "../../graphql/client";
import { useSendChanges } from "../components/useSendChanges";
import type { WorkOrderDashboard_Query } from "./__generated__/WorkOrderDashboard_Query.graphql";
import { OPEN_WORK_ORDERS } from "./filters";
import { useFilters } from "./useFilters";
import { WorkOrderDashboardFilters } from "./WorkOrderDashboardFilters";
import { WorkOrderDashboardInstances } from "./WorkOrderDashboardInstances";

const query = graphql`
  query WorkOrderDashboard_Query($filter: WorkOrderInstancesFilter!) {
    allWorkOrderInstances(filter: $filter) {
      pageInfo {
        totalCount
      }
    }
  }
`;

/** The open work orders of all locations. */
export const WorkOrderDashboard = () => {
  const { authedPersonId } = useAuth();
  return (
    <View style={styles.fill}>
      {authedPersonId === undefined ? (
        <LoginFirst icon="toolbox" header={t("Log in to see the open work orders of all locations.")} />
      ) : (
        <Dashboard key={authedPersonId} personId={authedPersonId} />
      )}
    </View>
  );
};

/**
 * Keyed by the person's id above, so another person gets a fresh mount: the filters start at null
 * again instead of staying those of the previous person.
 */
const Dashboard = ({ personId }: { readonly personId: string }) => {
  const [filters, updateFilters] = useFilters(personId);
  useSendChanges();
  const { data } = useLiveQuery<WorkOrderDashboard_Query>(
    query,
    { filter: OPEN_WORK_ORDERS },
    { online: true, tables: ["WorkOrderInstance"] },
  );
  // Must stay below the hooks, which React needs in the same order in each render. Waiting here
  // also keeps the list from first asking with filters that are about to be replaced.
  if (!filters) return null;
  return (
    <>
      <WorkOrderDashboardFilters filters={filters} onUpdate={updateFilters} />
      <WorkOrderDashboardInstances
        filters={filters}
        totalCount={data?.allWorkOrderInstances?.pageInfo.totalCount}
      />
    </>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });

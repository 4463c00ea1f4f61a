import type { WorkOrderInstancesFilter } from "../../graphql/schema/inputs";

/** The filters of the dashboard. An empty list doesn't filter. */
export interface DashboardFilters {
  readonly locationIds: readonly string[];
  readonly assignedPersonIds: readonly string[];
  /** Beside those of the chosen people, also shows work orders that are assigned to nobody. */
  readonly includeUnassigned: boolean;
  readonly templateIds: readonly string[];
  readonly priorityItemOptionParentIds: readonly string[];
  readonly statusItemOptionParentIds: readonly string[];
}

export type UpdateFilters = (changes: Partial<DashboardFilters>) => void;

export const initialFilters: DashboardFilters = {
  locationIds: [],
  assignedPersonIds: [],
  includeUnassigned: true,
  templateIds: [],
  priorityItemOptionParentIds: [],
  statusItemOptionParentIds: [],
};

/** The work orders that the dashboard is about. */
export const OPEN_WORK_ORDERS = { isActive: true, completionStatus: "INCOMPLETE" } as const;

const orNull = <Id>(ids: readonly Id[]): readonly Id[] | null => (ids.length > 0 ? ids : null);

export const getInstancesFilter = ({
  locationIds,
  templateIds,
  assignedPersonIds,
  includeUnassigned,
  ...options
}: DashboardFilters) =>
  ({
    ...OPEN_WORK_ORDERS,
    ...options,
    locationIds: orNull(locationIds),
    templateIds: orNull(templateIds),
    assignedPersonIds: orNull(assignedPersonIds),
    // The server takes false for "also those without a person" when people are chosen, and null for all.
    isAssigned: assignedPersonIds.length > 0 ? !includeUnassigned : null,
  }) satisfies Partial<WorkOrderInstancesFilter>;

import type { WorkOrderInstancesFilter } from "../../graphql/schema/inputs";

/** Which work orders the dashboard shows. An empty list leaves out none. */
export interface DashboardFilters {
  readonly locationIds: readonly string[];
  readonly assignedPersonIds: readonly string[];
  /** Also those that nobody is to do. */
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

/** All that the dashboard counts. */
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
    // False adds the unassigned ones to those of the people named, null asks for all.
    isAssigned: !includeUnassigned || (assignedPersonIds.length > 0 ? false : null),
  }) satisfies Partial<WorkOrderInstancesFilter>;

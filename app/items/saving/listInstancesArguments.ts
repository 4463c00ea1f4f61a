import { LIST_CATEGORY, ListTypes, MODES } from "../../listEngine/constants";
import { parseQuery } from "../../router/queryString";

/** With what the overview asks for its lists, by which updaters find them in the record store. */
export interface ListInstancesArguments {
  readonly filter: Readonly<Record<string, unknown>>;
  readonly sortOrder: { readonly orderBy: "deadlineTimestamp"; readonly orderDirection: "ASC" };
  readonly mode: { readonly id: string; readonly mode: "LOCATION" };
}

/** The arguments that belong to a route. */
export function buildListInstancesUpdaterConfig(
  { search }: { readonly pathname: string; readonly search: string },
  locationGlobalId: string,
): ListInstancesArguments {
  const { workflowId } = parseQuery(search);
  const which =
    workflowId === undefined
      ? { listType: ListTypes.Task }
      : workflowId === LIST_CATEGORY.ALL_TIME_TEMP_LOGS
        ? { listType: ListTypes.Log }
        : { workflowParentIds: [workflowId] };
  return {
    filter: { mode: MODES.ALL, ...which },
    sortOrder: { orderBy: "deadlineTimestamp", orderDirection: "ASC" },
    mode: { id: locationGlobalId, mode: "LOCATION" },
  };
}

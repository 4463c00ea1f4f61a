/*
 * Builds the filter and sort order for the query of lists from the route and a few settings. The
 * query string is parsed once, and its parts then decide the type of the lists, the span of time
 * and whether the lists displayed now limit the result. A condition that doesn't hold spreads
 * undefined, false or null, which leaves its key out of the filter altogether.
 */
import { getListModeFromPath } from "../../../items/navigation/paths";
import { LIST_CATEGORY, ListTypes, MODES } from "../../../listEngine/constants";
import { parseQuery, type QueryValue } from "../../../router/queryString";
import { isViewingPredefinedListsHistory } from "../../components/categories";
import type { ListInstancesFilter } from "./__generated__/ListInstancesContainerQuery.graphql";

interface Props {
  readonly pathname: string;
  readonly search: string;
  readonly isSignedIn: boolean;
  /** The lists that the background has found to be shown now. Null until it has. */
  readonly displayListInstanceIds: readonly string[] | null;
  readonly shouldShowTasksListsEarly: boolean;
  readonly displayBeforeTimestamp: number | null;
  readonly shouldShowWorkflowsWithinList: boolean;
}

type Query = Readonly<Record<string, QueryValue | undefined>>;

const getType = ({ workflowId }: Query, withProcesses: boolean): ListInstancesFilter => {
  if (workflowId === undefined) return { listType: withProcesses ? ListTypes.All : ListTypes.Task };
  if (workflowId === LIST_CATEGORY.ALL_TIME_TEMP_LOGS) return { listType: ListTypes.Log };
  // One process is asked for by its parent alone, without a list type.
  return { workflowParentIds: [String(workflowId)] };
};

const getTimes = (query: Query, props: Props): ListInstancesFilter => {
  // For the history the span comes from the query, and the setting for early lists has no effect.
  // Otherwise an upper limit is set just when lists are shown early, and it may be null.
  if (!isViewingPredefinedListsHistory(query)) {
    const { shouldShowTasksListsEarly, displayBeforeTimestamp } = props;
    return shouldShowTasksListsEarly ? { displayBeforeTimestamp } : {};
  }
  return {
    completionStatus: query.completionStatus as ListInstancesFilter["completionStatus"],
    displayAfterTimestamp: Number(query.displayAfterTimestamp),
    displayBeforeTimestamp: Number(query.displayBeforeTimestamp),
    isSublist: false,
  };
};

/** The variables of the column's query: the route says which lists, the device's settings how early they are shown. */
export const mapPropsToVars = (props: Props) => {
  const query = parseQuery(props.search);
  const mode = getListModeFromPath(props.pathname, props.search);
  const isHistory = isViewingPredefinedListsHistory(query);
  // Where this is true, the ids found by the background are left out, as with "?workflowId=w".
  // Otherwise an empty array of ids is still sent, since it is truthy; null is what leaves the key
  // out.
  const showsAllTimes = isHistory || mode === MODES.MANAGE || query.workflowId !== undefined;
  const listFilter: ListInstancesFilter = {
    mode,
    ...getType(query, props.shouldShowWorkflowsWithinList),
    ...getTimes(query, props),
    ...(!showsAllTimes && props.displayListInstanceIds && { listInstances: props.displayListInstanceIds }),
    ...(query.listFolderId !== undefined && { rootListFolders: [String(query.listFolderId)] }),
    ...(!props.isSignedIn && { isShareAll: true }),
  };
  // The history begins with the latest deadline, everything else with the earliest.
  const listSortOrder = { orderBy: "deadlineTimestamp", orderDirection: isHistory ? "DESC" : "ASC" };
  return { listFilter, listSortOrder };
};

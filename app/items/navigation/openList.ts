import { useCallback } from "react";
import type { State } from "../../core/store/state";
import { type History, selectRouteLocation, useHistory, useLocation } from "../../router";
import { parseQuery, type QueryValues, stringifyQuery } from "../../router/queryString";
import {
  getListInstanceIdFromPath,
  getModuleOriginPath,
  getWorkOrderInstanceIdFromPath,
  LIST_HISTORY,
} from "./paths";
import { closeReport, inReportsPage, REPORTS_PATH } from "./reportsPaths";

/** State of a route to an item's history that was opened from its list. */
const FROM_ITEM = "fromItem";
/**
 * State of a route to a list that was opened from the column: Back then leads to the column, without a second copy of
 * it.
 */
const FROM_COLUMN = "fromColumn";

/** Global id of the list in the path. */
export const useOpenListId = (): string | null => getListInstanceIdFromPath(useLocation().pathname);

/** Global id of the work order in the path. */
export const selectWorkOrderInstanceIdFromRoute = (state: State): string | null =>
  getWorkOrderInstanceIdFromPath(selectRouteLocation(state).pathname);

/** Parameters of a route that belong to the open list and not to the column beside it. */
interface OpenListParams {
  /** Global id of the item to which the list scrolls. */
  readonly sourceItemResultId?: string;
}

const withParams = (search: string, { sourceItemResultId }: OpenListParams): string => {
  const current = parseQuery(search);
  if (current.sourceItemResultId === sourceItemResultId) return search;
  const query = stringifyQuery({ ...current, sourceItemResultId } satisfies QueryValues);
  return query && `?${query}`;
};

/**
 * Opens a list within the reports. A list that was open before is reopened, or going in and out of sub-lists would make
 * the way back longer each time.
 */
const openReportedList = (history: History, id: string, params: OpenListParams): void => {
  const { MAIN_LIST_INSTANCE, SUB_LIST_INSTANCE } = REPORTS_PATH;
  const paths: readonly string[] = [MAIN_LIST_INSTANCE + id, SUB_LIST_INSTANCE + id];
  const past = history.way.findLast(({ pathname }) => paths.includes(pathname));
  const { search } = history.location;
  if (past) history.reopen(past, past.pathname + withParams(past.search, params));
  // Only somebody who comes back from a sub-list names an item.
  else if (params.sourceItemResultId) history.replace(SUB_LIST_INSTANCE + id + withParams(search, params));
  else history.push(SUB_LIST_INSTANCE + id + search);
};

/** Opens a list within the present area. The rest of the query stays, so that the column keeps its content. */
export const openList = (history: History, id: string, params: OpenListParams = {}): void => {
  const { pathname, search, state } = history.location;
  if (inReportsPage(pathname)) return openReportedList(history, id, params);
  const openId = getListInstanceIdFromPath(pathname);
  const query = withParams(search, params);
  if (openId === id && query === search) return;
  const path = `${getModuleOriginPath(pathname)}/listInstances/${id}${query}`;
  if (openId === null) history.push(path, FROM_COLUMN);
  else history.replace(path, state);
};

export const closeList = (history: History): void => {
  const { pathname, search, state } = history.location;
  if (inReportsPage(pathname)) return closeReport(history);
  if (state === FROM_COLUMN) return history.goBack();
  const origin = getModuleOriginPath(pathname);
  history.replace((origin === LIST_HISTORY ? origin : `${origin}/listInstances`) + withParams(search, {}));
};

/** Opens another list in place of the present one. Without an id it closes the list. */
export type GoToListInstance = (listInstanceId?: string, params?: OpenListParams) => void;

export const useGoToListInstance = (): GoToListInstance => {
  const history = useHistory();
  return useCallback(
    (id, params) => (id === undefined ? closeList(history) : openList(history, id, params)),
    [history],
  );
};

/** Opens the history of an item's answers. */
export const openItemAudit = (history: History, itemResultId: string): void => {
  const { pathname, search, state } = history.location;
  if (inReportsPage(pathname)) return history.push(REPORTS_PATH.ITEM_AUDITS + itemResultId);
  // Back leads to the item in its list.
  history.replace(pathname + withParams(search, { sourceItemResultId: itemResultId }), state);
  history.push(`${getModuleOriginPath(pathname)}/listInstances/items/${itemResultId}${search}`, FROM_ITEM);
};

/** Goes back to the item's list, also when the application was started on this page. */
export const closeItemAudit = (history: History, listInstanceId?: string): void => {
  const { pathname, search, state } = history.location;
  if (inReportsPage(pathname)) return closeReport(history);
  if (state === FROM_ITEM) return history.goBack();
  const parent = `${getModuleOriginPath(pathname)}/listInstances`;
  history.replace((listInstanceId ? `${parent}/${listInstanceId}` : parent) + search);
};

/** Opens the list that an earlier answer has called for. Back leads to the item's list, as if it was opened there. */
export const openListOfAnswer = (history: History, id: string, listInstanceId?: string): void => {
  if (!inReportsPage(history.location.pathname)) closeItemAudit(history, listInstanceId);
  openList(history, id);
};

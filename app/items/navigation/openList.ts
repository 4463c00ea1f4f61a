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

/** Marks an item's history that was opened from its list. */
const FROM_ITEM = "fromItem";
/** Marks a list that was opened from the column, so that the way back leads there and not to a second copy of it. */
const FROM_COLUMN = "fromColumn";

/** Global id of the list in the path. */
export const useOpenListId = (): string | null => getListInstanceIdFromPath(useLocation().pathname);

/** Global id of the work order in the path. */
export const selectWorkOrderInstanceIdFromRoute = (state: State): string | null =>
  getWorkOrderInstanceIdFromPath(selectRouteLocation(state).pathname);

/** What a route says about the open list and not about the column beside it. */
interface OpenListParams {
  /** The item to which the list scrolls. */
  readonly sourceItemResultId?: string;
}

const withParams = (search: string, { sourceItemResultId }: OpenListParams): string => {
  const current = parseQuery(search);
  if (current.sourceItemResultId === sourceItemResultId) return search;
  const query = stringifyQuery({ ...current, sourceItemResultId } satisfies QueryValues);
  return query && `?${query}`;
};

/** Whoever comes back from a list inside another one would otherwise have each of them on the way back again and again. */
const openReportedList = (history: History, id: string, params: OpenListParams): void => {
  const { MAIN_LIST_INSTANCE, SUB_LIST_INSTANCE } = REPORTS_PATH;
  const paths: readonly string[] = [MAIN_LIST_INSTANCE + id, SUB_LIST_INSTANCE + id];
  const past = history.way.findLast(({ pathname }) => paths.includes(pathname));
  const { search } = history.location;
  if (past) history.reopen(past, past.pathname + withParams(past.search, params));
  // Only the way back names an item.
  else if (params.sourceItemResultId) history.replace(SUB_LIST_INSTANCE + id + withParams(search, params));
  else history.push(SUB_LIST_INSTANCE + id + search);
};

/** Within the area of the route. What the column shows stays in the query. */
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

/** Opens another list in place of the one that is shown. Without an id it leaves the list. */
export type GoToListInstance = (listInstanceId?: string, params?: OpenListParams) => void;

export const useGoToListInstance = (): GoToListInstance => {
  const history = useHistory();
  return useCallback(
    (id, params) => (id === undefined ? closeList(history) : openList(history, id, params)),
    [history],
  );
};

/** How the answer of an item came about. */
export const openItemAudit = (history: History, itemResultId: string): void => {
  const { pathname, search, state } = history.location;
  if (inReportsPage(pathname)) return history.push(REPORTS_PATH.ITEM_AUDITS + itemResultId);
  // The way back leads to the item.
  history.replace(pathname + withParams(search, { sourceItemResultId: itemResultId }), state);
  history.push(`${getModuleOriginPath(pathname)}/listInstances/items/${itemResultId}${search}`, FROM_ITEM);
};

/** Back to the item's list, also where the application has started with the history. */
export const closeItemAudit = (history: History, listInstanceId?: string): void => {
  const { pathname, search, state } = history.location;
  if (inReportsPage(pathname)) return closeReport(history);
  if (state === FROM_ITEM) return history.goBack();
  const parent = `${getModuleOriginPath(pathname)}/listInstances`;
  history.replace((listInstanceId ? `${parent}/${listInstanceId}` : parent) + search);
};

/** The list that an earlier answer has called for, as from the item itself: the way back leads to the item's list. */
export const openListOfAnswer = (history: History, id: string, listInstanceId?: string): void => {
  if (!inReportsPage(history.location.pathname)) closeItemAudit(history, listInstanceId);
  openList(history, id);
};

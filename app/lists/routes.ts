import { type History, useLocation } from "../shell/router";
import { getListInstanceIdFromPath, getModuleOriginPath, LIST_HISTORY } from "./engine/filters/routes";

/** Marks a list that was opened from the column, so that the way back leads there and not to a second copy of it. */
const FROM_COLUMN = "fromColumn";

/** Global id of the list in the path. */
export const useOpenListId = (): string | null => getListInstanceIdFromPath(useLocation().pathname);

/** Within the area of the route. What the column shows stays in the query. */
export const openList = (history: History, id: string): void => {
  const { pathname, search, state } = history.location;
  const openId = getListInstanceIdFromPath(pathname);
  if (openId === id) return;
  const path = `${getModuleOriginPath(pathname)}/listInstances/${id}${search}`;
  if (openId === null) history.push(path, FROM_COLUMN);
  else history.replace(path, state);
};

export const closeList = (history: History): void => {
  const { pathname, search, state } = history.location;
  const origin = getModuleOriginPath(pathname);
  if (state === FROM_COLUMN) history.goBack();
  else history.replace((origin === LIST_HISTORY ? origin : `${origin}/listInstances`) + search);
};

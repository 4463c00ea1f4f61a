import { type History, useLocation } from "../shell/router";
import { getListInstanceIdFromPath, LIST_INSTANCES } from "./engine/filters/routes";

/** Marks a list that was opened from the column, so that the way back leads there and not to a second copy of it. */
const FROM_COLUMN = "fromColumn";

/** Global id of the list in the path. */
export const useOpenListId = (): string | null => getListInstanceIdFromPath(useLocation().pathname);

/** What the column shows stays in the query. */
export const openList = (history: History, id: string): void => {
  const { pathname, search, state } = history.location;
  const path = `${LIST_INSTANCES}/${id}`;
  if (pathname === path) return;
  if (pathname === LIST_INSTANCES) history.push(path + search, FROM_COLUMN);
  else history.replace(path + search, state);
};

export const closeList = (history: History): void => {
  const { search, state } = history.location;
  if (state === FROM_COLUMN) history.goBack();
  else history.replace(LIST_INSTANCES + search);
};

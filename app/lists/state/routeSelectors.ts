import type { State } from "../../core/store/state";
import {
  getListCategoryFromUrl,
  getListModeFromPath,
  getWorkflowInstanceIdFromPath,
} from "../../items/navigation/paths";
import type { ModeKey } from "../../listEngine/constants";
import { selectRouteLocation } from "../../router";

// For tasks and connected components; screens ask their own route.

export const selectModeKey = (state: State): ModeKey => {
  const { pathname, search } = selectRouteLocation(state);
  return getListModeFromPath(pathname, search);
};

/** The folder, the process or the range of the history. */
export const selectListCategoryFilter = (state: State): string | null =>
  getListCategoryFromUrl(selectRouteLocation(state).search);

/** Or an item of it, with its history. */
export const selectIsListSelected = (state: State): boolean =>
  selectRouteLocation(state).pathname.includes("/listInstances/");

export const selectIsProcessSelected = (state: State): boolean =>
  getWorkflowInstanceIdFromPath(selectRouteLocation(state).pathname) !== null;

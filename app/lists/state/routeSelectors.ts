import type { State } from "../../core/store/state";
import { getListModeFromPath } from "../../items/navigation/paths";
import type { ModeKey } from "../../listEngine/constants";
import { selectRouteLocation } from "../../router";

// For tasks and connected components; screens ask their own route.

export const selectModeKey = (state: State): ModeKey => {
  const { pathname, search } = selectRouteLocation(state);
  return getListModeFromPath(pathname, search);
};

/** Or an item of it, with its history. */
export const selectIsListSelected = (state: State): boolean =>
  selectRouteLocation(state).pathname.includes("/listInstances/");

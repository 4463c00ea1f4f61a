import type { State } from "../../core/store/state";
import { getListModeFromPath } from "../../items/navigation/paths";
import type { ModeKey } from "../../listEngine/constants";
import { selectRouteLocation } from "../../router";

// For tasks and connected components. Screens use the hooks of the router.

export const selectModeKey = (state: State): ModeKey => {
  const { pathname, search } = selectRouteLocation(state);
  return getListModeFromPath(pathname, search);
};

/** Also true for an item with its history. */
export const selectIsListSelected = (state: State): boolean =>
  selectRouteLocation(state).pathname.includes("/listInstances/");

import type { ModeKey } from "../../listEngine/constants";
import { useLocation } from "../../router";
import { getListModeFromPath } from "./paths";

/** Which lists the route shows: all, one's own, those to manage, or past ones. */
export const useListMode = (): ModeKey => {
  const { pathname, search } = useLocation();
  return getListModeFromPath(pathname, search);
};

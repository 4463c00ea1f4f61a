import type { ModeKey } from "../../listEngine/constants";
import { useLocation } from "../../router";
import { getListModeFromPath } from "./paths";

/** Whose lists the route shows, and what for. */
export const useListMode = (): ModeKey => {
  const { pathname, search } = useLocation();
  return getListModeFromPath(pathname, search);
};

import { useDimensions } from "../../components";
import type { ScreenArea } from "../../components/Area";
import { logGeneral, skarvSetStringForKey } from "../../core/logging";
import { matchPath, useHistory, useLocation } from "../../router";

export interface AreaMenuRow extends ScreenArea {
  readonly isSelected: boolean;
  readonly open: () => void;
  readonly openSecret: (() => void) | undefined;
}

/** The rows that both menus show. */
export const useAreaMenu = (areas: readonly ScreenArea[]): readonly AreaMenuRow[] => {
  const history = useHistory();
  const { pathname } = useLocation();
  const { isMobile } = useDimensions();
  const open = (path: string) => {
    logGeneral(`SideMenu (${isMobile ? "phone" : "tablet"}) tab pressed`, { path });
    skarvSetStringForKey(path, "SideMenuPath");
    if (pathname !== path) history.unsaved.leave(() => history.push(path));
  };
  return areas
    .filter(({ showInMenu }) => showInMenu !== false)
    .map((area) => {
      const { path, secretPath } = area;
      return {
        ...area,
        isSelected: matchPath(pathname, { path }) !== null,
        open: () => open(path),
        openSecret: secretPath === undefined ? undefined : () => open(secretPath),
      };
    });
};

import { useMemo } from "react";
import { useDimensions } from "../../components";
import type { ScreenArea } from "../../components/Area";
import { logGeneral, skarvSetStringForKey } from "../../core/logging";
import { findRoute, useHistory, useLocation } from "../../router";

export interface AreaMenuRow extends ScreenArea {
  readonly open: () => void;
  readonly openSecret: (() => void) | undefined;
}

interface AreaMenu {
  /** The same objects on every route, so that only changed rows are drawn again. */
  readonly rows: readonly AreaMenuRow[];
  readonly selected: AreaMenuRow | undefined;
}

/** The rows of both menus. */
export const useAreaMenu = (areas: readonly ScreenArea[]): AreaMenu => {
  const history = useHistory();
  const { pathname } = useLocation();
  const { isMobile } = useDimensions();
  const rows = useMemo(() => {
    const open = (path: string) => {
      logGeneral(`SideMenu (${isMobile ? "phone" : "tablet"}) tab pressed`, { path });
      skarvSetStringForKey(path, "SideMenuPath");
      if (history.location.pathname !== path) history.unsaved.leave(() => history.push(path));
    };
    return areas
      .filter(({ showInMenu }) => showInMenu !== false)
      .map((area) => {
        const { path, secretPath } = area;
        return {
          ...area,
          open: () => open(path),
          openSecret: secretPath === undefined ? undefined : () => open(secretPath),
        };
      });
  }, [areas, history, isMobile]);
  return { rows, selected: findRoute(rows, pathname)?.route };
};

import type { ReactNode } from "react";
import { ResponsiveSideDrawerFrame } from "../../components/SideDrawerFrame";
import { getListInstanceIdFromPath, getModuleOriginPath } from "../../items/navigation/paths";
import { useLocation, useMatch } from "../../router";

/** What the route has opened beside a column: a list, or an item with its history. */
export const useSelectedRowId = (): string | null => {
  const { pathname } = useLocation();
  const item = useMatch({
    path: `${getModuleOriginPath(pathname)}/listInstances/items/:itemId`,
    exact: true,
  });
  return item?.params.itemId ?? getListInstanceIdFromPath(pathname);
};

interface Props {
  /** The column. */
  readonly drawer: ReactNode;
  readonly content: ReactNode;
  /** For what is open without being named in the path. */
  readonly selected?: string | null;
}

/** A column of lists and what is open beside it. A phone shows what is open. */
export const SideDrawer = ({ drawer, content, selected }: Props) => (
  <ResponsiveSideDrawerFrame
    drawer={drawer}
    content={content}
    selectedItemId={useSelectedRowId() ?? selected}
  />
);

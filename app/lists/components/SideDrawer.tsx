import type { ReactNode } from "react";
import { ResponsiveSideDrawerFrame } from "../../components/SideDrawerFrame";
import { getListInstanceIdFromPath, getModuleOriginPath } from "../../items/navigation/paths";
import { useLocation, useMatch } from "../../router";

/** The id of what the route has opened beside the column: a list, or an item with its history. */
export const useSelectedRowId = (): string | null => {
  const { pathname } = useLocation();
  const item = useMatch({
    path: `${getModuleOriginPath(pathname)}/listInstances/items/:itemId`,
    exact: true,
  });
  return item?.params.itemId ?? getListInstanceIdFromPath(pathname);
};

interface Props {
  /** The column with the lists. */
  readonly drawer: ReactNode;
  readonly content: ReactNode;
  /** The id of something open that the path doesn't name. */
  readonly selected?: string | null;
}

/** A column of lists with the open one beside it. A phone shows the open one alone. */
export const SideDrawer = ({ drawer, content, selected }: Props) => (
  <ResponsiveSideDrawerFrame
    drawer={drawer}
    content={content}
    selectedItemId={useSelectedRowId() ?? selected}
  />
);

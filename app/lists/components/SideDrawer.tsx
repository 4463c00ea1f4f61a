import type { ReactNode } from "react";
import { ResponsiveSideDrawerFrame } from "../../components/SideDrawerFrame";
import { getListInstanceIdFromPath, LIST_INSTANCES } from "../../items/navigation/paths";
import { useLocation, useMatch } from "../../router";

/** The row of a column that the route has opened: a list, or in the lists an item with its history. */
export const useSelectedRowId = (): string | null => {
  const item = useMatch({ path: `${LIST_INSTANCES}/items/:itemId`, exact: true });
  const listInstanceId = getListInstanceIdFromPath(useLocation().pathname);
  return item?.params.itemId ?? listInstanceId;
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

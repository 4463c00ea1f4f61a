import { type ReactElement, useCallback } from "react";
import { ColumnRows } from "../../components/SideColumn";
import { getWorkOrderInstanceIdFromPath, withId } from "../../items/navigation/paths";
import { useHistory } from "../../router";
import type { WorkOrderInstanceItem_instance$key } from "./__generated__/WorkOrderInstanceItem_instance.graphql";
import { WorkOrderInstanceItem } from "./WorkOrderInstanceItem";

type ListedWorkOrder = WorkOrderInstanceItem_instance$key & { readonly id: string };

interface Props {
  readonly instances: readonly ListedWorkOrder[];
  /** Path of the column. A chosen work order opens below it. */
  readonly path: string;
  /** Called when the end of the list comes into sight. */
  readonly loadMore?: () => void;
  readonly renderFooter?: () => ReactElement | undefined;
}

/** Rows of work orders, open or closed. */
export const WorkOrderInstanceListView = ({ instances, path, loadMore, renderFooter }: Props) => {
  const history = useHistory();
  const open = useCallback(
    (id: string) => {
      // Replaces an open work order, so that Back leads to the column and not through all that were looked at.
      if (getWorkOrderInstanceIdFromPath(history.location.pathname) === null) history.push(withId(path, id));
      else history.replace(withId(path, id));
    },
    [history, path],
  );
  return (
    <ColumnRows
      data={instances}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <WorkOrderInstanceItem instance={item} onPressInstance={open} />}
      onEndReached={loadMore}
      ListFooterComponent={renderFooter?.()}
    />
  );
};

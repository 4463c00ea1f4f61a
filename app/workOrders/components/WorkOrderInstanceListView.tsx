import type { ReactElement } from "react";
import { ColumnRows } from "../../components/SideColumn";
import type { WorkOrderInstanceItem_instance$key } from "./__generated__/WorkOrderInstanceItem_instance.graphql";
import { WorkOrderInstanceItem } from "./WorkOrderInstanceItem";

export type ListedWorkOrder = WorkOrderInstanceItem_instance$key & { readonly id: string };

interface Props {
  readonly instances: readonly ListedWorkOrder[];
  readonly onPressInstance: (id: string) => void;
  /** When the end comes into sight. */
  readonly loadMore?: () => void;
  readonly renderFooter?: () => ReactElement | undefined;
}

/** Rows of work orders, open or closed. */
export const WorkOrderInstanceListView = ({ instances, onPressInstance, loadMore, renderFooter }: Props) => (
  <ColumnRows
    data={instances}
    keyExtractor={({ id }) => id}
    renderItem={({ item }) => <WorkOrderInstanceItem instance={item} onPressInstance={onPressInstance} />}
    onEndReached={loadMore}
    ListFooterComponent={renderFooter?.()}
  />
);

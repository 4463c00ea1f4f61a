import { type ReactElement, useEffect } from "react";
import { FlatList } from "react-native";
import { rescueFocus } from "../../components/focus";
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

/** Rows of work orders, open or closed. Those on screen are drawn, and some beyond. */
export const WorkOrderInstanceListView = ({ instances, onPressInstance, loadMore, renderFooter }: Props) => {
  // One that is deleted or closed takes its row along, and the focus with it.
  useEffect(() => rescueFocus(), [instances.length]);
  return (
    <FlatList
      data={instances}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <WorkOrderInstanceItem instance={item} onPressInstance={onPressInstance} />}
      initialNumToRender={12}
      windowSize={5}
      onEndReached={loadMore}
      ListFooterComponent={renderFooter?.()}
      showsVerticalScrollIndicator={false}
    />
  );
};

import type { ComponentProps, ReactElement } from "react";
import { FlatList } from "react-native";
import { NoticeRow } from "../../../components/settingsRows/NoticeRow";
import type { WorkOrderProperty } from "../../components/propertyItem";
import { describeClosing } from "../../components/workOrderTexts";
import { Property } from "./Property";

/** They must stay the same, or every answer draws all rows. */
type Actions = Pick<ComponentProps<typeof Property>, "actions" | "goToItemAudit">;

interface Props extends Actions {
  readonly properties: readonly WorkOrderProperty[];
  /** Null while it is open. */
  readonly completionTimestamp: number | null | undefined;
  readonly footer?: ReactElement;
}

/** All that a work order asks, in its order. */
export const WorkOrderProperties = ({ properties, completionTimestamp, footer, ...actions }: Props) => (
  <FlatList
    data={properties}
    keyExtractor={({ id }) => id}
    renderItem={({ item, index }) => <Property property={item} index={index} {...actions} />}
    ListHeaderComponent={
      completionTimestamp ? (
        <NoticeRow icon="lock-outline" text={describeClosing(completionTimestamp)} />
      ) : undefined
    }
    ListFooterComponent={footer}
    initialNumToRender={6}
    maxToRenderPerBatch={6}
    windowSize={12}
    keyboardShouldPersistTaps="handled"
    automaticallyAdjustKeyboardInsets
  />
);

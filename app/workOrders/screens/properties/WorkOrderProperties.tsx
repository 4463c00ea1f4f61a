import type { ComponentProps, ReactElement } from "react";
import { FlatList } from "react-native";
import { NoticeRow } from "../../../components/settingsRows/NoticeRow";
import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import type { WorkOrderProperty } from "../../components/propertyItem";
import { describeClosing } from "../../components/workOrderTexts";
import { Property } from "./Property";

/** These functions must stay the same, or every answer draws all rows. */
type Actions = Pick<ComponentProps<typeof Property>, "actions" | "goToItemAudit">;

interface Props extends Actions {
  readonly properties: readonly WorkOrderProperty[];
  /** Null while the work order is open. */
  readonly completionTimestamp: number | null | undefined;
  readonly footer?: ReactElement;
}

/** The items of a work order. In a closed one photos can't be changed, since they would no longer reach the server. */
export const WorkOrderProperties = ({
  properties,
  completionTimestamp,
  footer,
  actions,
  goToItemAudit,
}: Props) => (
  <FlatList
    data={properties}
    keyExtractor={({ id }) => id}
    renderItem={({ item, index }) => (
      <Property
        property={item}
        index={index}
        goToItemAudit={goToItemAudit}
        actions={completionTimestamp && item.itemTemplate?.type === ITEM_TYPES.PHOTO ? undefined : actions}
      />
    )}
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

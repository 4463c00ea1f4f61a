import { type ComponentProps, type ReactElement, useDeferredValue } from "react";
import { View } from "react-native";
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

/** The rows that are drawn at once when a work order opens. The others follow right after. */
const FIRST_ROWS = 6;

/** The items of a work order. In a closed one photos can't be changed, since they would no longer reach the server. */
export const WorkOrderProperties = ({
  properties,
  completionTimestamp,
  footer,
  actions,
  goToItemAudit,
}: Props) => {
  const drawn = useDeferredValue(properties.length, FIRST_ROWS);
  return (
    <View>
      {completionTimestamp ? (
        <NoticeRow icon="lock-outline" text={describeClosing(completionTimestamp)} />
      ) : null}
      {properties.slice(0, drawn).map((property, index) => (
        <Property
          key={property.id}
          property={property}
          index={index}
          goToItemAudit={goToItemAudit}
          actions={
            completionTimestamp && property.itemTemplate?.type === ITEM_TYPES.PHOTO ? undefined : actions
          }
        />
      ))}
      {drawn >= properties.length && footer}
    </View>
  );
};

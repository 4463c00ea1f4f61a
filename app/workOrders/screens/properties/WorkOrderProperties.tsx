import type { ComponentProps, ReactElement } from "react";
import { FlatList } from "react-native";
import type { WorkOrderProperty } from "../../components/propertyItem";
import { Property } from "./Property";

/** They must stay the same, or every answer draws all rows. */
type Actions = Pick<ComponentProps<typeof Property>, "actions" | "goToItemAudit">;

interface Props extends Actions {
  readonly properties: readonly WorkOrderProperty[];
  readonly footer?: ReactElement;
}

/** All that a work order asks, in its order. */
export const WorkOrderProperties = ({ properties, footer, ...actions }: Props) => (
  <FlatList
    data={properties}
    keyExtractor={({ id }) => id}
    renderItem={({ item, index }) => <Property property={item} index={index} {...actions} />}
    ListFooterComponent={footer}
    initialNumToRender={6}
    maxToRenderPerBatch={6}
    windowSize={12}
    keyboardShouldPersistTaps="handled"
    automaticallyAdjustKeyboardInsets
  />
);

import type { ReactElement } from "react";
import { FlatList } from "react-native";
import type { WorkOrderProperty } from "../../components/propertyItem";
import { Property, type PropertyActions } from "./Property";

interface Props {
  readonly properties: readonly WorkOrderProperty[];
  /** Must stay the same, or every answer draws all rows. */
  readonly actions?: PropertyActions;
  readonly footer?: ReactElement;
}

/** All that a work order asks, in its order. */
export const WorkOrderProperties = ({ properties, actions, footer }: Props) => (
  <FlatList
    data={properties}
    keyExtractor={({ id }) => id}
    renderItem={({ item, index }) => <Property property={item} index={index} actions={actions} />}
    ListFooterComponent={footer}
    initialNumToRender={6}
    maxToRenderPerBatch={6}
    windowSize={12}
    keyboardShouldPersistTaps="handled"
    automaticallyAdjustKeyboardInsets
  />
);

/*
 * Wraps the gateway form for use inside the page of the list and supplies its Cancel and Save
 * buttons. A new gateway goes straight to the caller through onAdded.
 */
import type { ComponentProps } from "react";
import { View } from "react-native";
import { ROWS_COLUMN } from "../../../components";
import { useLeaving } from "../../../router";
import { CancelSaveButtons } from "../../components/CancelSaveButtons";
import { AddLoraGateway } from "./AddLoraGateway";

interface Props extends Pick<ComponentProps<typeof AddLoraGateway>, "onAdded"> {
  readonly onCancel: () => void;
}

/** Adds a gateway within the list of gateways. */
export const AddHubPage = ({ onCancel, onAdded }: Props) => {
  // The form reports typed text as unsaved, so Cancel takes the router's way of leaving instead of
  // calling onCancel directly.
  const cancel = useLeaving(onCancel);
  return (
    <AddLoraGateway
      onAdded={onAdded}
      renderButtons={({ onSave, isValid }) => (
        <View style={ROWS_COLUMN}>
          <CancelSaveButtons onCancel={cancel} onSave={onSave} isValid={isValid} />
        </View>
      )}
    />
  );
};

/*
 * Asks for the name of a scanned light and saves it together with the scanned id, which is shown
 * but can't be edited. Save and the enter key start the same request, and completing the dialog is
 * left to the hook that sends it.
 */
import { useState } from "react";
import { Button, focusAtOnce, type PopupProps, TextInput } from "../../../../components";
import { DialogBox } from "../../../../components/DialogBox";
import { useUnsaved } from "../../../../components/useUnsaved";
import { t } from "../../../../core/translator";
import { useCreateVisualAlertDevice } from "./useVisualAlertDeviceActions";

interface Props extends PopupProps {
  /** The id that the light's code holds. */
  readonly devEUI: string;
}

export const VisualAlertDeviceForm = ({ devEUI, cancel, complete }: Props) => {
  // Translated once and kept, so that an untouched name does not count as unsaved if the language
  // changes while the form is open.
  const [initialName] = useState(() => t("Visual Alert Device"));
  const [name, setName] = useState(initialName);
  useUnsaved(name !== initialName);
  const { save, isSaving } = useCreateVisualAlertDevice({ devEUI, name }, complete);
  return (
    <DialogBox size="full" title={t("Add Notification Light")} close={cancel}>
      <DialogBox.Content>
        <TextInput
          ref={focusAtOnce}
          label={t("Name")}
          autoCorrect={false}
          value={name}
          onChangeText={setName}
          onSubmitEditing={() => void save()}
        />
        <TextInput label={t("Device ID")} readOnly value={devEUI} />
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button loading={isSaving} onPress={() => void save()}>
          {t("Save")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

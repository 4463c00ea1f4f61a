import { useState } from "react";
import { useEnsureRight } from "../../../../auth/useEnsureRight";
import { Button, focusAtOnce, type PopupProps, TextInput } from "../../../../components";
import { DialogBox } from "../../../../components/DialogBox";
import { useUnsaved } from "../../../../components/useUnsaved";
import { t } from "../../../../core/translator";
import { getAdminWarning, selectMayAddDevices } from "../../../rights";
import { useCreateVisualAlertDevice } from "./useVisualAlertDeviceActions";

interface Props extends PopupProps {
  /** The id that the light's code holds. */
  readonly devEUI: string;
}

export const VisualAlertDeviceForm = ({ devEUI, cancel, complete }: Props) => {
  const [initialName] = useState(() => t("Visual Alert Device"));
  const [name, setName] = useState(initialName);
  useUnsaved(name !== initialName);
  const { save, isSaving } = useCreateVisualAlertDevice({ devEUI, name }, complete);
  const ensureCanAdd = useEnsureRight(selectMayAddDevices, getAdminWarning());
  const trySave = async () => {
    if (await ensureCanAdd()) await save();
  };
  return (
    <DialogBox size="full" title={t("Add Notification Light")} close={cancel}>
      <DialogBox.Content>
        <TextInput
          ref={focusAtOnce}
          label={t("Name")}
          autoCorrect={false}
          value={name}
          onChangeText={setName}
          onSubmitEditing={() => void trySave()}
        />
        <TextInput label={t("Device ID")} readOnly value={devEUI} />
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button loading={isSaving} onPress={() => void trySave()}>
          {t("Save")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

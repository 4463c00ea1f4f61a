/*
 * A controlled dialog for typing a sensor's id: the text lives with the caller, which gets each
 * change through onType and starts the save in onConfirm.
 */
import { Button, focusAtOnce, TextInput } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";

interface Props {
  readonly id: string;
  readonly onType: (id: string) => void;
  readonly isProcessing: boolean;
  readonly close: () => void;
  readonly onConfirm: () => void;
}

/** Lets people type the id of a label that can't be scanned. */
export const EnterSensorId = ({ id, onType, isProcessing, close, onConfirm }: Props) => {
  // Guards the keyboard's submit key as well as the button, so an id of spaces, or a second submit
  // during a save, does nothing.
  const isReady = !isProcessing && id.trim() !== "";
  // Cancel empties the caller's text too, whereas the dialog's own close leaves it for the next
  // opening.
  const cancel = () => {
    onType("");
    close();
  };
  return (
    <DialogBox accessibilityLabel={t("Enter Sensor ID")} close={isProcessing ? undefined : close}>
      <DialogBox.Content>
        <TextInput
          ref={focusAtOnce}
          label={t("Enter Sensor ID")}
          value={id}
          onChangeText={onType}
          onSubmitEditing={() => isReady && onConfirm()}
          maxLength={100}
          autoCorrect={false}
          autoCapitalize="none"
        />
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink disabled={isProcessing} onPress={cancel}>
          {t("CANCEL")}
        </Button>
        <Button asLink loading={isProcessing} disabled={!isReady} onPress={onConfirm}>
          {t("CONFIRM")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

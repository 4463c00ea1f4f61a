import { useState } from "react";
import { Button, focusAtOnce, TextInput } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";

interface Props {
  readonly startingId: string;
  readonly isProcessing: boolean;
  readonly onCancel: () => void;
  readonly onConfirm: (id: string) => void;
}

/** For a label that cannot be read. */
export const EnterSensorId = ({ startingId, isProcessing, onCancel, onConfirm }: Props) => {
  const [id, setId] = useState(startingId);
  const isReady = !isProcessing && id.trim() !== "";
  return (
    <DialogBox accessibilityLabel={t("Enter Sensor ID")} close={isProcessing ? undefined : onCancel}>
      <DialogBox.Content>
        <TextInput
          ref={focusAtOnce}
          label={t("Enter Sensor ID")}
          value={id}
          onChangeText={setId}
          onSubmitEditing={() => isReady && onConfirm(id)}
          maxLength={100}
          autoCorrect={false}
          autoCapitalize="none"
        />
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink disabled={isProcessing} onPress={onCancel}>
          {t("CANCEL")}
        </Button>
        <Button asLink loading={isProcessing} disabled={!isReady} onPress={() => onConfirm(id)}>
          {t("CONFIRM")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

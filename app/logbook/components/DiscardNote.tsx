import { Button, type PopupProps, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";

/** Asks before what somebody has written is thrown away. */
export const DiscardNote = ({ cancel, complete }: PopupProps) => (
  <DialogBox title={t("Discard this note?")} close={cancel}>
    <DialogBox.Content>
      <Text>{t("What you wrote has not been saved.")}</Text>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={cancel}>
        {t("Keep writing")}
      </Button>
      <Button type="red" onPress={() => complete()}>
        {t("Discard")}
      </Button>
    </DialogBox.Footer>
  </DialogBox>
);

import { Button, type PopupProps, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";

export const DeviceOfflineModal = ({ cancel }: PopupProps) => (
  <DialogBox title={t("No internet")} close={cancel}>
    <DialogBox.Content>
      <Text>{t("The device is offline.")}</Text>
      <Text>{t("Sync will continue once reconnected to the internet.")}</Text>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={cancel}>
        {t("OK")}
      </Button>
    </DialogBox.Footer>
  </DialogBox>
);

import { Button, type PopupProps, Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";

/** The last way out when a location's data cannot be opened. */
export const DownloadAgainDialog = ({ cancel, complete }: PopupProps) => (
  <DialogBox title={t("Download the location again?")} close={cancel}>
    <DialogBox.Content>
      <Text>
        {t(
          "This deletes the location's data from this device and downloads it anew. Answers that have not reached the server yet are lost.",
        )}
      </Text>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={cancel}>
        {t("Cancel")}
      </Button>
      <Button type="red" onPress={() => complete()}>
        {t("Delete and download")}
      </Button>
    </DialogBox.Footer>
  </DialogBox>
);

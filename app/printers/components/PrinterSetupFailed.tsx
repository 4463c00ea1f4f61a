/*
 * Tells that saving a printer failed and leaves the choice between giving up and trying again to
 * its caller.
 */
import { Button, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";

interface Props {
  /** Leaves the set-up. */
  readonly onDonePress: () => void;
  /** What was entered is still there. */
  readonly onRetryPress: () => void;
}

/**
 * Closing the dialog counts as trying again, not as leaving, so nobody loses what was entered
 * without pressing "Done".
 */
export const PrinterSetupFailed = ({ onDonePress, onRetryPress }: Props) => (
  <DialogBox title={t("Set Up Unsuccessful")} close={onRetryPress} hideCloseButton>
    <DialogBox.Content>
      <Text>{t("Error saving printer to device. Please try again.")}</Text>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={onDonePress}>
        {t("Done")}
      </Button>
      <Button onPress={onRetryPress}>{t("Try again")}</Button>
    </DialogBox.Footer>
  </DialogBox>
);

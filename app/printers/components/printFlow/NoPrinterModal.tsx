/*
 * Shows a title and text supplied by the caller. Dismissing, closing and Ok all end in complete,
 * as there is no separate cancel.
 */
import { Button } from "../../../components";
import { Modal } from "../../../components/Modal";
import { useKeyboardAway } from "../../../components/useKeyboardAway";
import { t } from "../../../core/translator";

interface Props {
  readonly title: string;
  readonly text: string;
  readonly openSettings: () => void;
  readonly complete: () => void;
}

/** Why nothing is printed, and the way to the printers. */
export const NoPrinterModal = ({ title, text, openSettings, complete }: Props) => {
  useKeyboardAway();
  // Needs both steps: openSettings by itself would not tell the caller that the popup is finished,
  // because complete is the one signal it gets.
  const leave = () => {
    openSettings();
    complete();
  };
  return (
    <Modal visible onDismiss={complete}>
      <Modal.Header title={title} onClosePress={complete} />
      <Modal.TextContent text={text} />
      <Modal.Footer>
        <Button asLink onPress={() => complete()}>
          {t("Ok")}
        </Button>
        <Button asLink onPress={leave}>
          {t("Go to settings")}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};

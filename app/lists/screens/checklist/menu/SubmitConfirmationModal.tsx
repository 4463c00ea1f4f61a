import { Button, type PopupProps } from "../../../../components";
import { Modal } from "../../../../components/Modal";
import { t } from "../../../../core/translator";

interface Props extends PopupProps<object> {
  readonly onSubmit: () => void;
}

/** Before a list is submitted with items that are still open. */
export const SubmitConfirmationModal = ({ onSubmit, open, cancel, complete }: Props) => (
  <Modal visible={open} onDismiss={cancel}>
    <Modal.Header title={t("Confirm list submission")} />
    <Modal.TextContent
      text={t("Are you sure you want to submit the list?  Unfinished items will be marked as incomplete.")}
    />
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("No, cancel")}
      </Button>
      <Button
        type="red"
        onPress={() => {
          onSubmit();
          complete({});
        }}
      >
        {t("Yes, submit")}
      </Button>
    </Modal.Footer>
  </Modal>
);

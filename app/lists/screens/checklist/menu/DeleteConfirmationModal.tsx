import { Button, type PopupProps } from "../../../../components";
import { Modal } from "../../../../components/Modal";
import { t } from "../../../../core/translator";

interface Props extends Pick<PopupProps, "open" | "cancel"> {
  readonly listTitle: string;
  readonly onDelete: () => void;
}

export const DeleteConfirmationModal = ({ listTitle, onDelete, open, cancel }: Props) => (
  <Modal visible={open} onDismiss={cancel}>
    <Modal.Header title={t("Confirm deletion")} />
    <Modal.TextContent
      text={t(
        "Are you sure you want to delete %{listTitle}? Once deleted, there will be no record of this list or the values that have been entered on it.",
        { listTitle },
      )}
    />
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("No, cancel")}
      </Button>
      <Button
        type="red"
        onPress={() => {
          onDelete();
          cancel();
        }}
      >
        {t("Yes, delete")}
      </Button>
    </Modal.Footer>
  </Modal>
);

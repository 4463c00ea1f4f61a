import { t } from "../core/translator";
import { Button } from "./Button";
import { Modal } from "./Modal";

interface Props {
  readonly title: string;
  readonly text: string;
  readonly confirmText: string;
  readonly cancelText?: string;
  readonly onConfirm: () => void;
  readonly onCancel: () => void;
}

/** Asks before something that cannot be taken back. */
export const ConfirmModal = ({
  title,
  text,
  confirmText,
  cancelText = t("Cancel"),
  onConfirm,
  onCancel,
}: Props) => (
  <Modal visible onDismiss={onCancel}>
    <Modal.Header title={title} />
    <Modal.TextContent text={text} />
    <Modal.Footer>
      <Button asLink onPress={onCancel}>
        {cancelText}
      </Button>
      <Button type="red" onPress={onConfirm}>
        {confirmText}
      </Button>
    </Modal.Footer>
  </Modal>
);

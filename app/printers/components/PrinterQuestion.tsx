import type { ReactNode } from "react";
import { Button } from "../../components";
import { Modal } from "../../components/Modal";
import { t } from "../../core/translator";

interface Props {
  readonly title: string;
  readonly text: string;
  readonly cancelText?: string;
  readonly cancel: () => void;
  /** False where a press beside it is no answer. */
  readonly dismissable?: boolean;
  /** The button for whoever agrees. */
  readonly children: ReactNode;
}

/** Asked before something is done to a printer. */
export const PrinterQuestion = ({
  title,
  text,
  cancelText = t("Cancel"),
  cancel,
  dismissable,
  children,
}: Props) => (
  <Modal visible onDismiss={cancel} dismissable={dismissable}>
    <Modal.Header title={title} onClosePress={cancel} />
    <Modal.TextContent text={text} />
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {cancelText}
      </Button>
      {children}
    </Modal.Footer>
  </Modal>
);

import { type ReactNode, useEffect } from "react";
import { t } from "../core/translator";
import { Button } from "./Button";
import { Modal } from "./Modal";
import type { PopupProps } from "./portal/host";

export interface Question {
  readonly title: string;
  /** Words, of which some may stand out. */
  readonly text: ReactNode;
  readonly confirmText: string;
  readonly cancelText?: string;
  /** For what can be taken back, or takes nothing away. */
  readonly isHarmless?: boolean;
  /** A press beside it is no answer. So that it can be left all the same, its header has a button too. */
  readonly isFirm?: boolean;
}

interface Props extends Question, Pick<PopupProps, "cancel" | "complete"> {
  /** Closes the question. */
  readonly isOver?: AbortSignal;
}

export const ConfirmModal = ({
  title,
  text,
  confirmText,
  cancelText = t("Cancel"),
  isHarmless = false,
  isFirm = false,
  isOver,
  cancel,
  complete,
}: Props) => {
  useEffect(() => {
    if (isOver?.aborted) cancel();
    isOver?.addEventListener("abort", cancel);
    return () => isOver?.removeEventListener("abort", cancel);
  }, [isOver, cancel]);
  return (
    <Modal visible dismissable={!isFirm} onDismiss={cancel}>
      <Modal.Header title={title} onClosePress={isFirm ? cancel : undefined} />
      <Modal.TextContent text={text} />
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {cancelText}
        </Button>
        <Button type={isHarmless ? undefined : "red"} onPress={() => complete()}>
          {confirmText}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};

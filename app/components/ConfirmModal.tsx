import type { ReactNode } from "react";
import { getContextInfo } from "../core/context";
import { getFullName } from "../core/text/names";
import { t } from "../core/translator";
import { Button } from "./Button";
import { Modal } from "./Modal";
import type { PopupProps } from "./portal/host";
import { Text } from "./Text";
import { useClosedBy } from "./useClosedBy";

export interface Question {
  readonly title: string;
  /** The question's text. Some of its words may be emphasised. */
  readonly text: ReactNode;
  readonly confirmText: string;
  readonly cancelText?: string;
  /** The asked action deletes nothing, or can be undone. */
  readonly isHarmless?: boolean;
  /** A press beside the dialog doesn't close it. Its header has a close button instead. */
  readonly isFirm?: boolean;
  /** Offers it as a third way, which answers with no. */
  readonly signOut?: () => void;
}

interface Props extends Question, Pick<PopupProps, "cancel" | "complete"> {
  /** Closes the question when it is aborted. */
  readonly isOver?: AbortSignal;
}

export const ConfirmModal = ({
  title,
  text,
  confirmText,
  cancelText = t("Cancel"),
  isHarmless = false,
  isFirm = false,
  signOut,
  isOver,
  cancel,
  complete,
}: Props) => {
  useClosedBy(isOver, cancel);
  return (
    <Modal visible dismissable={!isFirm} onDismiss={cancel}>
      <Modal.Header title={title} onClosePress={isFirm ? cancel : undefined} />
      <Modal.Content>
        <Text>{text}</Text>
        {signOut && (
          <Text>{t("“Log out” keeps it for %{name}.", { name: getFullName(getContextInfo().person) })}</Text>
        )}
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {cancelText}
        </Button>
        {signOut && (
          <Button asLink onPress={() => signOut()}>
            {t("Log out")}
          </Button>
        )}
        {/* Beside a way that loses nothing, it must not look like the main one. */}
        <Button
          asLink={signOut !== undefined}
          type={isHarmless ? undefined : "red"}
          onPress={() => complete()}
        >
          {confirmText}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};

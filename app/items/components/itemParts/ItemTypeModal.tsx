/*
 * Frames the control that edits an answer with a title, an optional "Clear" and a "Done" button.
 * The edited value stays with the caller, who saves it in onComplete; the dialog itself keeps only
 * whether that is still going on.
 */
import { type ReactNode, useState } from "react";
import { Button } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";

interface Props {
  readonly visible: boolean;
  /**
   * Handed to the dialog box only. "Done" does not call it, so onComplete has to see to the
   * closing.
   */
  readonly closeModal: () => void;
  readonly staysWhenPressedBeside?: boolean;
  readonly modalHeader: string;
  /** "Done" is shown as busy until the returned promise has ended. */
  readonly onComplete: () => unknown;
  /**
   * Without it there is no "Clear" button.
   */
  readonly onClear?: () => void;
  readonly width?: number;
  /** The control that edits the answer. */
  readonly children: ReactNode;
}

/** The dialog in which some types of items are answered. */
export const ItemTypeModal = ({
  visible,
  closeModal,
  staysWhenPressedBeside,
  modalHeader,
  onComplete,
  onClear,
  width,
  children,
}: Props) => {
  const [isCompleting, setIsCompleting] = useState(false);
  const complete = async () => {
    setIsCompleting(true);
    try {
      // Awaiting also works when onComplete returns no promise. Meanwhile the button is disabled,
      // which keeps a second press from completing twice.
      await onComplete();
    } finally {
      // In finally, so that "Done" can be pressed again after a failure.
      setIsCompleting(false);
    }
  };
  return (
    <DialogBox
      open={visible}
      close={closeModal}
      staysWhenPressedBeside={staysWhenPressedBeside}
      title={modalHeader}
      innerStyle={width ? { width } : undefined}
    >
      <DialogBox.Content centered>{children}</DialogBox.Content>
      <DialogBox.Footer>
        {onClear && (
          <Button asLink onPress={onClear}>
            {t("CLEAR")}
          </Button>
        )}
        <Button loading={isCompleting} disabled={isCompleting} onPress={() => void complete()}>
          {t("DONE")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

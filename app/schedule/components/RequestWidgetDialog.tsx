/*
 * Draws a dialog with a cancel and a submit button while open is true, and nothing otherwise. The
 * busy state lives in the inner component, which is mounted only while the dialog is open, so each
 * opening starts with both buttons again.
 */
import { useState } from "react";
import { Button, Loader, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";

interface Props {
  readonly open: boolean;
  readonly title?: string;
  readonly description: string;
  readonly cancelButtonText?: string;
  readonly submitButtonText?: string;
  readonly onCancel: () => void;
  /**
   * Nothing is awaited here, so the caller has to set open to false once the work is done or has
   * failed.
   */
  readonly onSubmit?: () => void;
}

/** Asks before a request is withdrawn. After the confirmation it stays, busy, until the caller closes it. */
export const RequestWidgetDialog = ({ open, ...rest }: Props) => open && <OpenDialog {...rest} />;

const OpenDialog = ({
  title = t("Just to confirm..."),
  description,
  cancelButtonText = t("Cancel"),
  submitButtonText = t("Submit"),
  onCancel,
  onSubmit,
}: Omit<Props, "open">) => {
  const [isSubmitting, setIsSubmitting] = useState(false);
  const submit = () => {
    // Nothing sets this back to false. The loader takes the place of both buttons, which keeps a
    // second press from submitting twice.
    setIsSubmitting(true);
    onSubmit?.();
  };
  return (
    <DialogBox title={title} hideCloseButton close={onCancel}>
      <DialogBox.Content>
        <Text>{description}</Text>
      </DialogBox.Content>
      <DialogBox.Footer>
        {isSubmitting ? (
          <Loader />
        ) : (
          <>
            <Button asLink onPress={onCancel}>
              {cancelButtonText}
            </Button>
            <Button asLink onPress={submit}>
              {submitButtonText}
            </Button>
          </>
        )}
      </DialogBox.Footer>
    </DialogBox>
  );
};

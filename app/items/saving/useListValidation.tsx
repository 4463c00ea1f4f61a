/*
 * Turns one kind of failure into a dialog. Both returned handlers hand their error and their own
 * translated sentence to a shared check, which opens the modal through the popup portal and
 * reports whether it did. The modal receives the sentence as a prop, so both cases share one
 * layout.
 */
import { useMemo } from "react";
import { Button, type PopupProps, Text, usePromisePortal } from "../../components";
import { Modal } from "../../components/Modal";
import { t } from "../../core/translator";
import { ERRORS } from "../../listEngine/constants";

/**
 * Tells the person that a list could not be made because its template has no items. False for other errors, which the
 * caller tells.
 */
export const useListValidation = () => {
  const { showPortal } = usePromisePortal();
  return useMemo(() => {
    const explain = ({ message }: Error, text: string): boolean => {
      // The whole message has to equal the constant; a longer text that merely contains it counts
      // as another error.
      if (message !== ERRORS.MISSING_ITEM_TEMPLATES) return false;
      // Doesn't wait for the dialog, so the caller gets true while it is still open.
      showPortal(MissingTemplatesModal, { text });
      return true;
    };
    return {
      errorOnCreatingListInstance: (error: Error) =>
        explain(error, t("A list cannot be created at this time.")),
      errorOnCorrectiveAction: (error: Error) =>
        explain(error, t("A corrective action list cannot be created at this time.")),
    };
  }, [showPortal]);
};

interface Props extends PopupProps {
  readonly text: string;
}

const MissingTemplatesModal = ({ text, open, cancel }: Props) => (
  <Modal visible={open} dismissable={false}>
    <Modal.Header title={t("Template Error")} />
    <Modal.Content>
      <Text>{text}</Text>
      <Text variant="body2">{t("Contact your Kevra admin for assistance.")}</Text>
    </Modal.Content>
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("OK, got it")}
      </Button>
    </Modal.Footer>
  </Modal>
);

/*
 * Asks for a confirmation and passes the decision on: Cancel and dismissing the modal both call
 * cancel, and Confirm calls complete. It keeps no state of its own, so the caller has to remember
 * the consent and stop showing it, or the warning would stay.
 */
import { Button, type PopupProps, useAppTheme } from "../../../components";
import { Modal } from "../../../components/Modal";
import { t } from "../../../core/translator";

/** Warns an administrator before typing in a value that others have to measure. */
export const WarningModal = ({ cancel, complete }: Pick<PopupProps, "cancel" | "complete">) => {
  const { colors } = useAppTheme();
  return (
    <Modal visible onDismiss={cancel}>
      <Modal.Header title={t("Override Warning")} icon="alert" iconColor={colors.orange700} />
      <Modal.TextContent
        text={t(
          "Manual entry is not allowed for this item. Your user information will be logged in history.",
        )}
      />
      <Modal.Footer>
        <Button asLink aria-label={t("cancel button")} onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button asLink type="red" aria-label={t("confirm button")} onPress={() => complete()}>
          {t("Confirm")}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};

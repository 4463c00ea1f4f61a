/*
 * Asks people to confirm the number of labels before a print, and answers through the callbacks of
 * the popup: complete to go ahead, cancel for the other button and for a dismissal.
 */
import { Button, type PopupProps, Text, useAppTheme } from "../../components";
import { Modal } from "../../components/Modal";
import { t } from "../../core/translator";

interface Props extends Pick<PopupProps, "cancel" | "complete"> {
  readonly printQuantity: number;
  /**
   * Only shown in the text. Nothing here checks that printQuantity is above it, so whoever opens
   * this has to compare them.
   */
  readonly printThreshold: number;
}

/** Labels cost money, and a digit too many is soon typed. */
export const PrintQuantityConfirmationModal = ({
  cancel,
  complete,
  printQuantity,
  printThreshold,
}: Props) => {
  const { colors } = useAppTheme();
  return (
    <Modal visible onDismiss={cancel}>
      <Modal.Header title={t("Your label printing is impressive!")} />
      <Modal.Content>
        <Text>
          {t("You told Kevra to print")}{" "}
          <Text style={{ color: colors.primary }}>{t("%{printQuantity} labels", { printQuantity })}</Text>
          {t(
            ". You usually print less than %{printThreshold} at a time. We want to make sure you meant to print more.",
            { printThreshold },
          )}
        </Text>
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel print")}
        </Button>
        <Button onPress={() => complete()}>{t("Confirm quantity")}</Button>
      </Modal.Footer>
    </Modal>
  );
};

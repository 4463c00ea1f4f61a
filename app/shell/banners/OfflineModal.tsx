/*
 * Explains that work can go on without a connection; the button and dismissing the modal both end
 * in the same cancel callback, passed in by the portal that shows it.
 */
import { Button, type PopupProps } from "../../components";
import { Modal } from "../../components/Modal";
import { t } from "../../core/translator";

export const OfflineModal = ({ open, cancel }: PopupProps) => (
  <Modal visible={open} onDismiss={cancel}>
    <Modal.Header icon="cloud-off-outline" title={t("You’re offline.")} />
    <Modal.TextContent
      text={t(
        "You can continue working and using the app. Data will sync when you reconnect to the internet.",
      )}
    />
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("OK, got it")}
      </Button>
    </Modal.Footer>
  </Modal>
);

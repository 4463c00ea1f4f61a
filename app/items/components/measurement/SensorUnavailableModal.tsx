import { Button, type PopupProps } from "../../../components";
import { Modal } from "../../../components/Modal";
import { t } from "../../../core/translator";

export const SensorUnavailableModal = ({ open, cancel }: PopupProps) => (
  <Modal visible={open} onDismiss={cancel}>
    <Modal.Header title={t("Sensor Unavailable")} onClosePress={cancel} />
    <Modal.TextContent text={t("It's been more than 60 minutes since communication with sensor")} />
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("OK, got it")}
      </Button>
    </Modal.Footer>
  </Modal>
);

import { t } from "../core/translator";
import { Button } from "./Button";
import { Modal } from "./Modal";
import type { PopupProps } from "./portal/host";

interface Props extends PopupProps {
  readonly message: string;
}

/** The text of a failure, for whoever helps. */
export const TechnicalDetailsModal = ({ message, cancel }: Props) => (
  <Modal visible onDismiss={cancel}>
    <Modal.Header title={t("Technical Details")} />
    <Modal.TextContent text={message} />
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("Close")}
      </Button>
    </Modal.Footer>
  </Modal>
);

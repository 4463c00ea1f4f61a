import { Button, type PopupProps } from "../../components";
import { Modal } from "../../components/Modal";
import { t } from "../../core/translator";

/** Labels that every location has are as large as the paper, which somebody has to choose once. */
export const NoUtilityLabelSize = ({ complete }: PopupProps) => (
  <Modal visible onDismiss={complete}>
    <Modal.Header title={t("No utility label size selected")} onClosePress={complete} />
    <Modal.TextContent
      text={t("No label size is currently selected for utility labels. Please select one to continue.")}
    />
    <Modal.Footer>
      <Button asLink onPress={() => complete()}>
        {t("Ok")}
      </Button>
    </Modal.Footer>
  </Modal>
);

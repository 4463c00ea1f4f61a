import { Button, type PopupProps } from "../../../components";
import { Modal } from "../../../components/Modal";
import { t } from "../../../core/translator";
import { usePrinterCommand } from "../../usePrinterCommand";

interface Props extends Pick<PopupProps, "cancel" | "complete"> {
  readonly serial: string;
}

/** New labels are longer or shorter, and the printer has to learn it. */
export const CalibratePrinterPrompt = ({ serial, cancel, complete }: Props) => {
  const { calibrate } = usePrinterCommand();
  const run = () => {
    calibrate(serial);
    complete();
  };
  return (
    <Modal visible onDismiss={cancel}>
      <Modal.Header title={t("Calibrate to new label size")} onClosePress={cancel} />
      <Modal.TextContent
        text={t(
          "For best results, run printer calibration after changing label size. Larger labels may require two calibrations.",
        )}
      />
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("Not now")}
        </Button>
        <Button onPress={run}>{t("Run calibration")}</Button>
      </Modal.Footer>
    </Modal>
  );
};

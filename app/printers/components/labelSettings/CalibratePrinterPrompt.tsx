/*
 * Offers a calibration after the label size has changed. Agreeing sends the command for the given
 * serial and completes, while "Not now" or closing the question cancels and leaves the printer as
 * it is.
 */
import { Button, type PopupProps } from "../../../components";
import { t } from "../../../core/translator";
import { usePrinterCommand } from "../../usePrinterCommand";
import { PrinterQuestion } from "../PrinterQuestion";

interface Props extends Pick<PopupProps, "cancel" | "complete"> {
  readonly serial: string;
}

/** New labels are longer or shorter, and the printer has to learn it. */
export const CalibratePrinterPrompt = ({ serial, cancel, complete }: Props) => {
  const { calibrate } = usePrinterCommand();
  // The pop-up closes as soon as the calibration is asked for and doesn't wait for the printer.
  const run = () => {
    calibrate(serial);
    complete();
  };
  return (
    <PrinterQuestion
      title={t("Calibrate to new label size")}
      text={t(
        "For best results, run printer calibration after changing label size. Larger labels may require two calibrations.",
      )}
      cancelText={t("Not now")}
      cancel={cancel}
    >
      <Button onPress={run}>{t("Run calibration")}</Button>
    </PrinterQuestion>
  );
};

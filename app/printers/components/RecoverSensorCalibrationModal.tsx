import { Button, type PopupProps } from "../../components";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { getRecoveryCommand } from "../sensorRecovery";
import { usePrinterCommand } from "../usePrinterCommand";
import { PrinterQuestion } from "./PrinterQuestion";

interface Props extends Pick<PopupProps, "cancel" | "complete"> {
  readonly printer: Pick<PrinterDevice, "serial" | "dpi" | "labelSize" | "configuration">;
}

/** For a printer that sees no labels although there are some. */
export const RecoverSensorCalibrationModal = ({ printer, cancel, complete }: Props) => {
  const { sendCommand } = usePrinterCommand();
  const command = getRecoveryCommand(printer);
  const recover = () => {
    // In spite of the error for which it is done. Whatever fails is told like any failure of a printer.
    if (command) sendCommand(printer.serial ?? "", command, undefined, { force: true });
    complete();
  };
  return (
    <PrinterQuestion
      title={t("Recover sensor calibration?")}
      text={
        command
          ? t(
              "This will recover the sensor calibration for the printer. This should not be done if the printer is working properly. As part of the recovery the printer will be rebooted and will be inaccessible until the process completes.",
            )
          : t(
              "The recovery needs to know how long the labels are. Choose a label size with a height for this printer first.",
            )
      }
      cancel={cancel}
    >
      <Button disabled={!command} onPress={recover}>
        {t("Recover")}
      </Button>
    </PrinterQuestion>
  );
};

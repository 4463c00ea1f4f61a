/*
 * Asks for confirmation before a printer is reset to factory settings or rebooted. Both dialogs
 * work alike: confirming sends a command to the printer by its serial and completes the popup,
 * while cancelling sends nothing. Neither waits for the printer to finish, so a completed popup
 * means only that the command was handed over.
 */
import { useDispatch } from "react-redux";
import { Button, type PopupProps } from "../../components";
import { t } from "../../core/translator";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import type { CommonPrinterData } from "../../peripherals/state/commonPrinters";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { BLE_RESET_COMMAND, FACTORY_RESET } from "../../peripherals/zebra/constants";
import { usePrinterCommand } from "../usePrinterCommand";
import { PrinterQuestion } from "./PrinterQuestion";

// Asked before a printer is out of reach for a while. Whatever fails then is told like any failure of a printer.

interface Props extends Pick<PopupProps<object>, "cancel" | "complete"> {
  readonly printer: Pick<CommonPrinterData, "id" | "serial" | "name" | "model" | "manufacturer">;
}

/**
 * Leaves the printer's status in the store as it is, unlike the reboot below. Manufacturer, model
 * and name may be missing, and are then left blank in the question.
 */
export const PrinterFactoryResetModal = ({ printer, cancel, complete }: Props) => {
  const { sendCommand } = usePrinterCommand();
  const { serial, name, model, manufacturer } = printer;
  const reset = () => {
    sendCommand(serial ?? "", FACTORY_RESET);
    complete({});
  };
  return (
    <PrinterQuestion
      title={t("Just to confirm...")}
      text={t(
        "%{manufacturer} %{model} (%{name}) will be reset to its original factory settings. Network settings will not be affected. The printer will automatically reconnect to Kevra after the reset.",
        { manufacturer: manufacturer ?? "", model: model ?? "", name: name ?? "" },
      )}
      cancelText={t("cancel")}
      cancel={cancel}
    >
      <Button asLink type="red" onPress={reset}>
        {t("Start factory reset")}
      </Button>
    </PrinterQuestion>
  );
};

export const PrinterRebootModal = ({ printer: { id, serial }, cancel, complete }: Props) => {
  const { sendCommand } = usePrinterCommand();
  const dispatch = useDispatch();
  // The command goes by serial, but the store knows the device by `id`. The status is set here at
  // once, without waiting for word from the printer, so that the app shows the reboot from the
  // moment of the tap.
  const reboot = () => {
    sendCommand(serial ?? "", BLE_RESET_COMMAND);
    dispatch(updateDevice(id, { printerStatus: PrinterStatus.REBOOTING }));
    complete({});
  };
  return (
    <PrinterQuestion
      title={t("Confirm printer reboot")}
      text={t(
        "It can take up to 30 seconds for the printer to reboot and printing will be temporarily unavailable.",
      )}
      cancelText={t("No, cancel")}
      cancel={cancel}
    >
      <Button onPress={reboot}>{t("Yes, continue")}</Button>
    </PrinterQuestion>
  );
};

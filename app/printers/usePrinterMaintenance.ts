/*
 * Offers the factory reset, the restart and the network reset of one printer. Each waits for a
 * confirmation and sends nothing if it is declined. Commands go out by serial number through the
 * shared printer commands, while the restart also marks the device in the store by its id. None of
 * the promises waits for the printer to carry out its command.
 */
import { useDispatch } from "react-redux";
import { confirm } from "../components/confirm";
import { t } from "../core/translator";
import { PrinterStatus } from "../peripherals/printers/PrinterStatus";
import type { CommonPrinterData } from "../peripherals/state/commonPrinters";
import { updateDevice } from "../peripherals/state/deviceManager";
import { BLE_RESET_COMMAND, FACTORY_RESET, RESET_NETWORK_SETTINGS } from "../peripherals/zebra/constants";
import { usePrinterCommand } from "./usePrinterCommand";

/**
 * Actions that make a printer unavailable for a while, such as a restart. Each asks first. Failures are shown like
 * those of all commands.
 */
export const usePrinterMaintenance = (printer: CommonPrinterData) => {
  const { sendCommand } = usePrinterCommand();
  const dispatch = useDispatch();
  const { id, serial, name, model, manufacturer } = printer;
  return {
    // Leaves the network settings alone according to its text. Clearing those is a separate action
    // below, with its own command.
    resetToFactory: async (): Promise<void> => {
      const isWanted = await confirm({
        title: t("Just to confirm..."),
        text: t(
          "%{manufacturer} %{model} (%{name}) will be reset to its original factory settings. Network settings will not be affected. The printer will automatically reconnect to Kevra after the reset.",
          { manufacturer: manufacturer ?? "", model: model ?? "", name: name ?? "" },
        ),
        cancelText: t("cancel"),
        confirmText: t("Start factory reset"),
        isFirm: true,
      });
      if (isWanted) sendCommand(serial ?? "", FACTORY_RESET);
    },
    // The only action here that also changes the status in the store.
    reboot: async (): Promise<void> => {
      const isWanted = await confirm({
        title: t("Confirm printer reboot"),
        text: t(
          "It can take up to 30 seconds for the printer to reboot and printing will be temporarily unavailable.",
        ),
        cancelText: t("No, cancel"),
        confirmText: t("Yes, continue"),
        isHarmless: true,
        isFirm: true,
      });
      if (!isWanted) return;
      sendCommand(serial ?? "", BLE_RESET_COMMAND);
      // Set here at once, without waiting for the command's result, so that screens can show the
      // restart before the printer reports anything itself.
      dispatch(updateDevice(id, { printerStatus: PrinterStatus.REBOOTING }));
    },
    // Afterwards the printer has no Wi-Fi details left, so unlike after a restart, people have to
    // connect it to their network again. The question says so before anything is sent.
    resetNetwork: async (): Promise<void> => {
      const isWanted = await confirm({
        title: t("Confirm network reset."),
        text: t(
          "Resetting network settings will delete all Wi-Fi information stored on the printer. It can take up to 30 seconds to reset and printing will be temporarily unavailable. Once reset, you can reconnect the printer to your WiFi network.",
        ),
        confirmText: t("Continue"),
        isFirm: true,
      });
      if (isWanted) sendCommand(serial ?? "", RESET_NETWORK_SETTINGS);
    },
  };
};

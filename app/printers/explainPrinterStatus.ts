import { AlertModal } from "../components/AlertModal";
import { confirm } from "../components/confirm";
import type { ShowPortalAsync } from "../components/portal/host";
import { PromisePortal } from "../components/portal/PromisePortal";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import { dispatchAction } from "../core/store/bridge";
import { t } from "../core/translator";
import type { PrinterDevice } from "../peripherals/deviceManager/devices";
import type { PrinterStatus } from "../peripherals/printers/PrinterStatus";
import { sendPrinterCommand } from "../peripherals/state/printerCommands";
import { PrinterStatusModal } from "./components/status/PrinterStatusModal";
import { getRecoveryCommand } from "./sensorRecovery";

/** Explains the status of a printer that may have refused labels, and carries out what the person chooses. */
export async function explainPrinterStatus(
  show: ShowPortalAsync,
  printerStatus: PrinterStatus,
  printer: PrinterDevice,
  refusedLabels = 0,
): Promise<void> {
  const { data } = await show(PrinterStatusModal, { printerStatus, printer, refusedLabels });
  if (data?.startRecovery) await recoverCalibration(printer);
}

/** Restores the sensor values of a printer that doesn't see its labels. */
export async function recoverCalibration(printer: PrinterDevice): Promise<void> {
  const title = t("Recover sensor calibration?");
  const command = getRecoveryCommand(printer);
  if (!command)
    return PromisePortal.showPortal(AlertModal, {
      title,
      text: t(
        "The recovery needs to know how long the labels are. Choose a label size with a height for this printer first.",
      ),
    });
  const isWanted = await confirm({
    title,
    text: t(
      "This will recover the sensor calibration for the printer. This should not be done if the printer is working properly. As part of the recovery the printer will be rebooted and will be inaccessible until the process completes.",
    ),
    confirmText: t("Recover"),
    isHarmless: true,
  });
  if (!isWanted) return;
  // Sent even though the printer has an error, since it is to mend that. Failures are shown like those of all commands.
  await dispatchAction(sendPrinterCommand(command, printer, undefined, { force: true }));
  // Stays until somebody has read it: the printer takes its time.
  SnackbarManager.show(
    t("Printer recovery started. Please wait for the status lights on the printer to turn green."),
    { duration: SnackbarManager.USER_DISMISS },
  );
}

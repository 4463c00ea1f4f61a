import type { ShowPortalAsync } from "../components/portal/host";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import { t } from "../core/translator";
import type { PrinterDevice } from "../peripherals/deviceManager/devices";
import type { PrinterStatus } from "../peripherals/printers/PrinterStatus";
import { RecoverSensorCalibrationModal } from "./components/RecoverSensorCalibrationModal";
import { PrinterStatusModal } from "./components/status/PrinterStatusModal";

/** Says what is the matter with a printer, and does what the person then chooses. */
export async function explainPrinterStatus(
  show: ShowPortalAsync,
  printerStatus: PrinterStatus,
  printer: PrinterDevice,
): Promise<void> {
  const { data } = await show(PrinterStatusModal, { printerStatus, printer });
  if (data?.startRecovery) await recoverCalibration(show, printer);
}

export async function recoverCalibration(show: ShowPortalAsync, printer: PrinterDevice): Promise<void> {
  const { cancelled } = await show(RecoverSensorCalibrationModal, { printer });
  if (cancelled) return;
  // Stays until somebody has read it: the printer takes its time.
  SnackbarManager.show(
    t("Printer recovery started. Please wait for the status lights on the printer to turn green."),
    { duration: SnackbarManager.USER_DISMISS },
  );
}

import type { ShowPortalAsync } from "../components/portal/host";
import type { PrinterDevice } from "../peripherals/deviceManager/devices";
import type { PrinterStatus } from "../peripherals/printers/PrinterStatus";
import { RecoverSensorCalibrationModal } from "./components/RecoverSensorCalibrationModal";
import { PrinterStatusModal } from "./components/status/PrinterStatusModal";
import { showCalibrationRecoveryToast } from "./showCalibrationRecoveryToast";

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
  if (!cancelled) showCalibrationRecoveryToast();
}

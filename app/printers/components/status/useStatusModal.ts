/*
 * Chains two dialogs and a toast: recovery is offered only if the status dialog answers with
 * startRecovery, and the toast appears only if the recovery dialog was not cancelled.
 */
import { usePromisePortal } from "../../../components";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { showCalibrationRecoveryToast } from "../../showCalibrationRecoveryToast";
import { RecoverSensorCalibrationModal } from "../RecoverSensorCalibrationModal";
import { PrinterStatusModal } from "./PrinterStatusModal";

/** Says what is the matter with a printer, and does what the person then chooses. */
export const useStatusModal = () => {
  const { showPortalAsync } = usePromisePortal();
  return async (printer: PrinterDevice): Promise<void> => {
    const { printerStatus = PrinterStatus.UNKNOWN } = printer;
    const { data } = await showPortalAsync(PrinterStatusModal, { printerStatus, printer });
    // Pressing OK completes without data, so it ends here too, just like leaving for another
    // screen.
    if (!data?.startRecovery) return;
    const { cancelled } = await showPortalAsync(RecoverSensorCalibrationModal, { printer });
    if (!cancelled) showCalibrationRecoveryToast();
  };
};

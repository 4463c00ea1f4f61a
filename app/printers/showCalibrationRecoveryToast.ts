import SnackbarManager from "../components/snackbar/SnackbarManager";
import { t } from "../core/translator";

/** Stays until somebody has read it: the printer takes its time. */
export const showCalibrationRecoveryToast = (): void =>
  SnackbarManager.show(
    t("Printer recovery started. Please wait for the status lights on the printer to turn green."),
    { duration: SnackbarManager.USER_DISMISS },
  );

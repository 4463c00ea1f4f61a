import { onError } from "../core/logging";
import { t } from "../core/translator";
import SnackbarManager from "./snackbar/SnackbarManager";

/** For a tap that leads to a page outside, or to a pop-up whose code comes only now: never does it just do nothing. */
export const openOrTell = async (open: () => Promise<unknown>): Promise<void> => {
  try {
    await open();
  } catch (error) {
    onError("NOT_OPENED", error);
    SnackbarManager.show(t("This could not be opened. Please try again."));
  }
};

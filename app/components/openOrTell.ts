import { onError } from "../core/logging";
import { t } from "../core/translator";
import SnackbarManager from "./snackbar/SnackbarManager";

export const tellNotOpened = (error: unknown): void => {
  onError("NOT_OPENED", error);
  SnackbarManager.show(t("This could not be opened. Please try again."));
};

/** Opens a page outside, or a pop-up whose code comes only now, and tells people when that fails: no tap just does nothing. */
export const openOrTell = async (open: () => Promise<unknown>): Promise<void> => {
  try {
    await open();
  } catch (error) {
    tellNotOpened(error);
  }
};

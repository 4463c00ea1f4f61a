import { confirm } from "../components/confirm";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import { getState } from "../core/store/bridge";
import { t } from "../core/translator";
import { mayLoseAll } from "../router";
import { selectLocationId, selectLocationName } from "../state/auth/deviceAuth";
import { sendLastChanges } from "../sync/sendLastChanges";
import { checkHasUnsentAt } from "../sync/unsent";

/** Milliseconds. Most changes are sent by then, and longer nobody should wait for another location. */
const PATIENCE = 3000;

/** Sends what waits at the open location, and says so meanwhile. Gives whether all of it has arrived. */
export const sendWhatWaits = async (): Promise<boolean> => {
  const locationId = await getState(selectLocationId);
  if (!locationId || !(await checkHasUnsentAt(locationId))) return true;
  SnackbarManager.show(t("Syncing..."), { duration: SnackbarManager.USER_DISMISS });
  const isSent = await sendLastChanges(PATIENCE);
  SnackbarManager.hide();
  return isSent;
};

/**
 * Before another location is opened: asks about what would be lost, as the application restarts, sends what waits at this
 * one, and says so when that doesn't work.
 */
export const mayLeaveLocation = async (): Promise<boolean> => {
  if (!(await mayLoseAll())) return false;
  if (await sendWhatWaits()) return true;
  const locationName = (await getState(selectLocationName)) ?? "";
  return confirm({
    title: t("Go to another location"),
    text: t("What was entered at %{locationName} waits on this device until that location is opened again.", {
      locationName,
    }),
    confirmText: t("Continue"),
    isHarmless: true,
  });
};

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
 * Before another location is opened: sends what waits at this one, and says so when that doesn't work. Last it asks about what
 * would be lost, as the application restarts: people may have begun it while the rest was sent.
 */
export const mayLeaveLocation = async (): Promise<boolean> => {
  if (!(await sendWhatWaits()) && !(await mayLeaveUnsent())) return false;
  return mayLoseAll();
};

const mayLeaveUnsent = async (): Promise<boolean> => {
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

/*
 * Compares the time of the last sync with the clock and shows a toast once 48 full hours have
 * passed, provided that in-app notifications are switched on. A successful syncDown removes the
 * same toast.
 */
import { logSyncUp } from "../../core/logging";
import { dispatchAction, getState } from "../../core/store/bridge";
import { nowInSeconds, ONE_HOUR_IN_SECONDS } from "../../core/time";
import { addToast, TOAST_ID } from "../../core/toaster";
import { dbManager } from "../../database";
import { selectShowInAppNotifications } from "../../state/settings/selectors";
import { readLastSync } from "../engine/lastSync";

const MOST_HOURS = 48;

/** Tells people when the data on screen may be old. */
export const notifyLongTimeSinceSync = async (): Promise<void> => {
  if (!(await getState(selectShowInAppNotifications))) return;
  const lastSync = await readLastSync(dbManager.connections.read);
  // Rounded down, so 47 hours and 59 minutes count as 47 and stay silent.
  const hoursSinceSync = Math.floor((nowInSeconds() - lastSync) / ONE_HOUR_IN_SECONDS);
  if (hoursSinceSync < MOST_HOURS) return;
  logSyncUp("Sync duration warning", { "%error": "Device has not synced in 48 hours", hoursSinceSync });
  await dispatchAction(addToast(TOAST_ID.LONG_TIME_NO_SYNCING));
};

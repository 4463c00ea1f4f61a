import { call, put, type SagaGenerator } from "typed-redux-saga";
import { logSyncUp } from "../../core/logging";
import { nowInSeconds, ONE_HOUR_IN_SECONDS } from "../../core/time";
import { TOAST_ID, addToast } from "../../core/toaster";
import dbManager from "../../database/DBManager";
import { LAST_SYNC_ID } from "../engine/lastSync";

const MOST_HOURS = 48;

/** Tells the person that what they see may be old. */
export function* notifyLongTimeSinceSync(): SagaGenerator<void> {
  const [row] = yield* call(() =>
    dbManager.runReadQuery("SELECT timestamp FROM LastSyncedTimes WHERE id = ?", [LAST_SYNC_ID]),
  );
  const hoursSinceSync = Math.floor((nowInSeconds() - Number(row?.timestamp)) / ONE_HOUR_IN_SECONDS);
  if (!(hoursSinceSync >= MOST_HOURS)) return;
  logSyncUp("Sync duration warning", { "%error": "Device has not synced in 48 hours", hoursSinceSync });
  yield* put(addToast(TOAST_ID.LONG_TIME_NO_SYNCING));
}

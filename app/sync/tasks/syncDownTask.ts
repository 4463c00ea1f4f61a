/*
 * Fetches the server's changes into the local database and records the outcome in the sync state,
 * which steers other tasks. On success, syncDownDone lets the file queues retry failed files. On
 * failure, the stored error makes the idle task ask for a sync every minute.
 */
import { call, put, type SagaGenerator, spawn } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { logSyncDown } from "../../core/logging";
import { removeToast, TOAST_ID } from "../../core/toaster";
import { handleDeviceDeleted } from "../../credentials/deviceDeleted";
import { refreshGraphQLCredentials } from "../../credentials/tokens";
import dbManager from "../../database/DBManager";
import { isUnanswered } from "../../http/isUnanswered";
import {
  REACHABLE,
  syncDownDone,
  syncDownError,
  UNREACHABLE,
  updateServerStatus,
  updateSyncItems,
} from "../../state/syncInfo";
import { timeOfSync } from "../engine/lastSync";
import { reportOutdatedListTemplates } from "../engine/outdatedListTemplates";
import { receiveData } from "../engine/receive";
import { DeviceDeletedError } from "../engine/refusals";

function* receive(): SagaGenerator<void> {
  const { write } = dbManager.connections;
  const { lastSyncTimestamp, syncedTables } = yield* call(receiveData, write);
  yield* put(
    syncDownDone({
      lastSyncedDownTables: syncedTables,
      lastSynced: timeOfSync(lastSyncTimestamp),
      syncDownError: null,
      serverStatus: REACHABLE,
    }),
  );
  yield* put(removeToast(TOAST_ID.LONG_TIME_NO_SYNCING));
  yield* call(refreshGraphQLCredentials, { useCached: true, caller: "syncDown" });
  // The data are already stored by now, so attempt keeps a failed report from marking the whole
  // sync as failed.
  yield* call(attempt, "OUTDATED_LIST_TEMPLATES_UNKNOWN", () =>
    reportOutdatedListTemplates(write, syncedTables),
  );
}

/** Downloads the server's changes. It never fails: what is missing comes the next time. */
export function* syncDown(): SagaGenerator<void> {
  yield* put(updateSyncItems({ syncingDown: true }));
  try {
    yield* receive();
  } catch (error) {
    // Spawned, since it closes the screens to which this task belongs, and would end with them.
    if (error instanceof DeviceDeletedError) yield* spawn(handleDeviceDeleted);
    else {
      logSyncDown.error("SYNC_DOWN_ERROR", error);
      yield* put(syncDownError(error));
      // While the server counts as unreachable, syncFlow answers requests with checkConnection
      // instead of a full pass, until a check-in succeeds. Errors for which isUnanswered is false
      // leave the server status as it was.
      if (isUnanswered(error)) yield* put(updateServerStatus(UNREACHABLE));
    }
  } finally {
    // In `finally`, since a newer request can end this task.
    yield* put(updateSyncItems({ syncingDown: false }));
  }
}

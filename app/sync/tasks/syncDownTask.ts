import { call, put, type SagaGenerator, spawn } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { logSyncDown } from "../../core/logging";
import { handleDeviceDeleted } from "../../credentials/deviceDeleted";
import { refreshGraphQLCredentials } from "../../credentials/tokens";
import dbManager from "../../database/DBManager";
import { REACHABLE, syncDownDone, syncDownError, updateSyncItems } from "../../state/syncInfo";
import { reportOutdatedListTemplates } from "../engine/outdatedListTemplates";
import { receiveData } from "../engine/receive";
import { DeviceDeletedError } from "../engine/refusals";

function* receive(): SagaGenerator<void> {
  const { write } = dbManager.connections;
  const { lastSyncTimestamp, syncedTables } = yield* call(receiveData, write);
  yield* put(
    syncDownDone({
      lastSyncedDownTables: syncedTables,
      lastSynced: lastSyncTimestamp,
      syncDownError: null,
      serverStatus: REACHABLE,
    }),
  );
  yield* call(refreshGraphQLCredentials, { useCached: true, caller: "syncDown" });
  yield* call(attempt, "OUTDATED_LIST_TEMPLATES_UNKNOWN", () =>
    reportOutdatedListTemplates(write, syncedTables),
  );
}

/** Brings what changed on the server. Never fails: what was missed comes the next time. */
export function* syncDown(): SagaGenerator<void> {
  yield* put(updateSyncItems({ syncingDown: true }));
  try {
    yield* receive();
  } catch (error) {
    // It closes the screens that this task belongs to, and must outlive them.
    if (error instanceof DeviceDeletedError) yield* spawn(handleDeviceDeleted);
    else {
      logSyncDown.error("SYNC_DOWN_ERROR", error);
      yield* put(syncDownError(error));
    }
  } finally {
    // Also when a newer request ends this one.
    yield* put(updateSyncItems({ syncingDown: false }));
  }
}

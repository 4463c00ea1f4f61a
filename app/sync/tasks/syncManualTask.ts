import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { selectSyncUpBatchSize, type syncManual, updateSyncItems } from "../../state/syncInfo";
import { syncDown } from "./syncDownTask";
import { syncUpWorker } from "./syncUpWorker";

/** Milliseconds after an upload until the server's answers include it. */
export const PAUSE_BEFORE_SYNC_DOWN = 2000;

/** Makes a sync fail on purpose, for developers who want to see the error: no database can read half a row. */
const FAILING_BATCH_SIZE = 0.5;

/** Runs a sync that a person or another part of the application has asked for. A newer request ends it. */
export function* runManualSync({ payload }: ReturnType<typeof syncManual>): SagaGenerator<void> {
  const { shouldSyncUp, shouldSyncDown, forceError } = payload;
  if (!shouldSyncUp && !shouldSyncDown) return;
  yield* put(updateSyncItems({ syncingManually: true }));
  try {
    if (shouldSyncUp) {
      const batchSize = yield* select(selectSyncUpBatchSize);
      yield* call(syncUpWorker, forceError ? FAILING_BATCH_SIZE : batchSize);
      if (shouldSyncDown) yield* call(pause, PAUSE_BEFORE_SYNC_DOWN);
    }
    if (shouldSyncDown) yield* call(syncDown);
  } finally {
    yield* put(updateSyncItems({ syncingManually: false }));
  }
}

import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { selectSyncUpBatchSize, type syncManual, updateSyncItems } from "../../state/syncInfo";
import { syncDown } from "./syncDownTask";
import { syncUpWorker } from "./syncUpWorker";

/** Until the server's answer can hold what it was just sent. */
export const PAUSE_BEFORE_SYNC_DOWN = 2000;

/** No database can take half a row: developers see with it what an error looks like. */
const FAILING_BATCH_SIZE = 0.5;

/** A sync at a person's or another part's request. A newer request ends it. */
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

import type { Action } from "redux";
import { buffers, eventChannel } from "redux-saga";
import { actionChannel, call, fork, put, race, type SagaGenerator, select, take } from "typed-redux-saga";
import { pause } from "../../core/pause";
import dbManager from "../../database/DBManager";
import { onNewDirtyRecord } from "../../graphql/client/localChanges";
import { pruneData } from "../engine/pruneData";
import { clearStaleDownloads } from "../files/staleDownloads";
import { SYNC_DOWN, SYNC_UP, syncUp, UPDATE_SYNC_ITEM } from "./actions";
import { checkConnection } from "./checkConnection";
import { notifyLongTimeSinceSync } from "./longTimeSinceSync";
import { syncDown } from "./syncDownTask";
import { selectIsDeviceOnline, selectServerStatus, syncInfoSelector, UNREACHABLE } from "./syncInfo";
import { PAUSE_BEFORE_SYNC_DOWN } from "./syncManualTask";
import { syncUpWorker } from "./syncUpWorker";

const QUIET_AFTER_CHANGES = 10_000;
const PAUSE_BEFORE_CHECK = 5000;
const IDLE_MINUTE = 60_000;
const MINUTES_BETWEEN_PASSES = 15;

/** What was entered before: without a network, or in a run that ended too early. */
const hasUnsentRows = async (): Promise<boolean> =>
  (await dbManager.runReadQuery("SELECT id FROM DirtyEvent LIMIT 1")).length > 0;

/** A burst of changes asks for one pass, once it is over. */
function* askAfterChanges(): SagaGenerator<never> {
  const changes = eventChannel<true>((emit) => onNewDirtyRecord(() => emit(true)), buffers.sliding(1));
  try {
    for (;;) {
      yield* take(changes);
      for (let isOver = false; !isOver;) {
        const { more } = yield* race({ more: take(changes), quiet: call(pause, QUIET_AFTER_CHANGES) });
        isOver = !more;
      }
      yield* put(syncUp());
    }
  } finally {
    changes.close();
  }
}

/** The work of a minute without a sync up; `idleMinutes` counts them from 1. */
function* tickWhileIdle(idleMinutes: number): SagaGenerator<void> {
  // Nothing tells the device that its server is well again, so it tries.
  const { syncUpError } = yield* select(syncInfoSelector);
  const isTimeForPass = idleMinutes % MINUTES_BETWEEN_PASSES === 0;
  if (syncUpError || isTimeForPass) yield* put(syncUp());
  if (!isTimeForPass) return;
  yield* call(pruneData);
  yield* call(clearStaleDownloads);
}

function* syncInBackground(): SagaGenerator<never> {
  let idleMinutes = 0;
  for (;;) {
    const { request } = yield* race({ request: take(SYNC_UP), minute: call(pause, IDLE_MINUTE) });
    idleMinutes = request ? 0 : idleMinutes + 1;
    if (!request) yield* call(tickWhileIdle, idleMinutes);
  }
}

function* runPass(): SagaGenerator<void> {
  yield* call(syncUpWorker);
  yield* call(pause, PAUSE_BEFORE_SYNC_DOWN);
  yield* call(syncDown);
  yield* call(notifyLongTimeSinceSync);
}

/** Runs the automatic passes, one after another. */
export function* syncFlow(): SagaGenerator<never> {
  // Each request leads to the same pass, so one that waits stands for all.
  const requests = yield* actionChannel([SYNC_UP, SYNC_DOWN], buffers.sliding<Action>(1));
  yield* fork(askAfterChanges);
  yield* fork(syncInBackground);
  yield* call(syncDown);
  if (yield* call(hasUnsentRows)) yield* put(syncUp());
  for (;;) {
    yield* take(requests);
    if (!(yield* select(selectIsDeviceOnline))) {
      yield* take(UPDATE_SYNC_ITEM);
      if (yield* call(hasUnsentRows)) yield* put(syncUp());
    } else if ((yield* select(selectServerStatus)) === UNREACHABLE) {
      yield* call(pause, PAUSE_BEFORE_CHECK);
      yield* call(checkConnection);
    } else yield* call(runPass);
  }
}

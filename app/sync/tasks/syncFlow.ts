import type { Action } from "redux";
import { buffers, eventChannel } from "redux-saga";
import {
  actionChannel,
  call,
  fork,
  put,
  race,
  type SagaGenerator,
  select,
  spawn,
  take,
} from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { pause } from "../../core/async/pause";
import dbManager from "../../database/DBManager";
import { tablesGoingUp } from "../../database/entities";
import { followTablesInTask } from "../../database/followTables";
import { onNewDirtyRecord } from "../../database/localChanges";
import { InstallMode, overTheAirCheck } from "../../device/tasks/overTheAirCheck";
import { clock } from "../../platform/clock";
import {
  selectIsDeviceOnline,
  selectServerStatus,
  syncDown as askForSyncDown,
  syncUp,
  UNREACHABLE,
} from "../../state/syncInfo";
import { countChanges } from "../unsent";
import { checkConnection } from "./checkConnection";
import { notifyLongTimeSinceSync } from "./longTimeSinceSync";
import { syncDown } from "./syncDownTask";
import { PAUSE_BEFORE_SYNC_DOWN } from "./syncManualTask";
import { syncUpWorker } from "./syncUpWorker";
import { waitForConnection } from "./waitForConnection";

const QUIET_AFTER_CHANGES = 10_000;
/** From then on a short pause is enough, so that others soon see the work of somebody who goes on and on. */
const LONG_BURST = 30_000;
const SHORT_PAUSE = 3000;
const LONGEST_BURST = 45_000;
const PAUSE_BEFORE_CHECK = 5000;

/**
 * Whether earlier changes wait, from a time without a network or from an interrupted run. If that can't be read, a sync
 * finds out.
 */
const hasUnsentRows = async (): Promise<boolean> => {
  let marks: readonly unknown[] = [];
  const read = async () => (marks = await dbManager.runReadQuery("SELECT id FROM DirtyEvent LIMIT 1"));
  return !(await attempt("DIRTY_EVENTS_NOT_READ", read)) || marks.length > 0;
};

/** How long it has to be quiet after a change that came `passed` milliseconds after the first one of its burst. */
const quietAfter = (passed: number): number =>
  Math.min(QUIET_AFTER_CHANGES, Math.max(SHORT_PAUSE, LONG_BURST - passed), LONGEST_BURST - passed);

/** Waits until a burst of changes is over, or has lasted too long, and then asks for one sync. */
function* askAfterChanges(): SagaGenerator<never> {
  const changes = eventChannel<true>((emit) => onNewDirtyRecord(() => emit(true)), buffers.sliding(1));
  try {
    for (;;) {
      yield* take(changes);
      const begun = clock.now();
      for (let isOver = false; !isOver;) {
        const quiet = quietAfter(clock.now() - begun);
        const { more } = yield* race({ more: take(changes), quiet: call(pause, quiet) });
        isOver = !more;
      }
      yield* put(syncUp());
    }
  } finally {
    changes.close();
  }
}

/** Keeps the number of unsent changes true, also while none can be sent. */
function* followChanges(): SagaGenerator<never> {
  yield* call(attempt, "UNSENT_CHANGES_NOT_COUNTED", countChanges);
  return yield* followTablesInTask(tablesGoingUp, () => call(countChanges));
}

function* runPass(): SagaGenerator<void> {
  yield* call(syncUpWorker);
  yield* call(pause, PAUSE_BEFORE_SYNC_DOWN);
  yield* call(syncDown);
  yield* call(attempt, "LONG_TIME_SINCE_SYNC_UNKNOWN", notifyLongTimeSinceSync);
}

/** Runs the automatic syncs, one after the other. */
export function* syncFlow(): SagaGenerator<never> {
  // All requests lead to the same sync, so keeping one of them is enough.
  const requests = yield* actionChannel([syncUp, askForSyncDown], buffers.sliding<Action>(1));
  yield* fork(askAfterChanges);
  yield* call(syncDown);
  yield* fork(followChanges);
  yield* spawn(overTheAirCheck, "syncDown", InstallMode.ON_NEXT_RESTART);
  if (yield* call(hasUnsentRows)) yield* put(syncUp());
  for (;;) {
    const request = yield* take(requests);
    if (!(yield* select(selectIsDeviceOnline))) {
      yield* call(waitForConnection);
      if (askForSyncDown.match(request) || (yield* call(hasUnsentRows))) yield* put(syncUp());
    } else if ((yield* select(selectServerStatus)) === UNREACHABLE) {
      yield* call(pause, PAUSE_BEFORE_CHECK);
      yield* call(checkConnection);
    } else yield* call(runPass);
  }
}

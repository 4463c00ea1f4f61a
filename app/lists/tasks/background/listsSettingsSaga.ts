import { call, cancel, fork, put, type SagaGenerator, select, take, takeLatest } from "typed-redux-saga";
import { pause, pauseOrReturn } from "../../../core/async/pause";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import { followTablesInTask } from "../../../database";
import { refreshListInstancesDisplay } from "../../../items/state/lists";
import { updateListsEarly, updateListsEarlySaga } from "../../../state/settings/deviceSettings";
import { selectDeviceListsSettings } from "../../../state/settings/selectors";
import { reset } from "../../../state/startup";
import { selectLastSynced } from "../../../state/syncInfo";
import { setListDisplay, updateDisplayedLists } from "./listDisplay";

const BEFORE_FIRST_STEP = 1000;
const THIRTY_SECONDS = 30_000;
const ONE_MINUTE = 60_000;

/** A step that fails doesn't end the task: started anew, it would sound for all lists again. */
function* attempt(step: () => SagaGenerator<unknown>): SagaGenerator<void> {
  try {
    yield* step();
  } catch (error) {
    logLists.error("LIST_DISPLAY_FAILED", error);
  }
}

function* processListInBackground(): SagaGenerator<never> {
  for (;;) {
    yield* attempt(updateDisplayedLists);
    yield* call(pauseOrReturn, THIRTY_SECONDS);
  }
}

function* listDisplaySaga(): SagaGenerator<void> {
  yield* fork(processListInBackground);
  // Nobody who has just seen their device synchronise waits for a list that came with it.
  yield* fork(followTablesInTask, ["ListInstance"], () => setListDisplay());
  yield* takeLatest(refreshListInstancesDisplay, attempt, () => setListDisplay());
}

/**
 * Switches off the early display of lists once its time has come, for the whole location. So a device that was asleep or
 * without a connection waits: synchronisation first brings the later time that somebody may have chosen meanwhile.
 */
function* clearDisplayEarlyLists(): SagaGenerator<never> {
  for (;;) {
    yield* call(pause, ONE_MINUTE);
    const { shouldShowTasksListsEarly, displayBeforeTimestamp } = yield* select(selectDeviceListsSettings);
    const known = Math.min(nowInSeconds(), yield* select(selectLastSynced));
    if (!shouldShowTasksListsEarly || (displayBeforeTimestamp ?? 0) > known) continue;
    const payload = { displayBeforeTimestamp: null, shouldShowTasksListsEarly: false };
    yield* put(updateListsEarly(payload));
    yield* put(updateListsEarlySaga(payload));
  }
}

/** Finds the lists to be shown now, and alerts to those that are new or due soon. */
export function* listsSettingsSaga(): SagaGenerator<void> {
  yield* call(pause, BEFORE_FIRST_STEP);
  yield* attempt(() => setListDisplay(true));
  const display = yield* fork(listDisplaySaga);
  yield* fork(clearDisplayEarlyLists);
  yield* take(reset);
  yield* cancel(display);
}

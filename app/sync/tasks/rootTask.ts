/*
 * Gathers the synchronisation sagas into one set of tasks and ties the endless ones to the stay at
 * a location. The manual sync has no such tie and waits for its own action.
 */
import { call, race, type SagaGenerator, select, take, takeLatest } from "typed-redux-saga";
import { MOCK_DEVICE_KEY } from "../../core/constants";
import type { Tasks } from "../../core/store/moduleTasks";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { reset } from "../../state/startup";
import { syncManual } from "../../state/syncInfo";
import { syncInBackground } from "./idle";
import { liveSync } from "./liveSync";
import { syncFlow } from "./syncFlow";
import { runManualSync } from "./syncManualTask";

function* manualSync(): SagaGenerator<void> {
  yield* takeLatest(syncManual, runManualSync);
}

/** Runs a task of the synchronisation until the device leaves the location. */
const atLocation = (saga: () => SagaGenerator<never>) =>
  function* (): SagaGenerator<void> {
    const { deviceKey } = yield* select(selectDeviceAuthState);
    // When reset wins the race, the saga is cancelled and its finally blocks run, which is how
    // liveSync closes its connection. With the mock key nothing starts.
    if (deviceKey !== MOCK_DEVICE_KEY) yield* race({ sync: call(saga), isLeft: take(reset) });
  };

/** All synchronisation that runs while a connected location is shown. */
export const syncTasks: Tasks = {
  manualSync,
  syncFlow: atLocation(syncFlow),
  syncInBackground: atLocation(syncInBackground),
  liveSync: atLocation(liveSync),
};

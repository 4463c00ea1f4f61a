import { call, cancel, fork, type SagaGenerator, select, take, takeLatest } from "typed-redux-saga";
import { MOCK_DEVICE_KEY } from "../../core/constants";
import { selectDeviceAuthState, selectLocationId } from "../../state/auth/deviceAuth";
import { reset } from "../../state/startup";
import { syncManual } from "../../state/syncInfo";
import { SyncManager } from "../live/SyncManager";
import { liveSync } from "./liveSync";
import { syncFlow } from "./syncFlow";
import { runManualSync } from "./syncManualTask";

/** Keeps the open location and the server in step until the device leaves the location. */
function* syncTaskManager(): SagaGenerator<void> {
  const locationId = (yield* select(selectLocationId)) ?? "";
  const flow = yield* fork(syncFlow);
  const live = yield* fork(liveSync);
  try {
    yield* take(reset);
    yield* cancel(flow);
    yield* cancel(live);
  } finally {
    // Changed feature toggles open a line too.
    yield* call(SyncManager.closeConnection, locationId);
  }
}

/** All synchronisation that runs while a connected location is shown. */
export function* syncRoot(): SagaGenerator<void> {
  yield* takeLatest(syncManual, runManualSync);
  const { deviceKey } = yield* select(selectDeviceAuthState);
  if (deviceKey !== MOCK_DEVICE_KEY) yield* call(syncTaskManager);
}

import { call, fork, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { pause } from "../../core/async/pause";
import { DEVICE_DELETED_STATUS_CODE } from "../../core/constants";
import { handleDeviceDeleted } from "../../credentials/deviceDeleted";
import { followTablesInTask } from "../../database";
import { DeviceHttpClient } from "../../http/deviceHttpClient";
import { hasStatus } from "../../http/hasStatus";
import { restart } from "../../platform/restart";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { startAt } from "../../router/state";
import { selectDeviceAuthState, selectDevicePersonId } from "../../state/auth/deviceAuth";
import { startup } from "../../state/startup";
import { syncInfoSelector, syncManual } from "../../state/syncInfo";
import { sendLastChanges } from "../../sync/sendLastChanges";
import { runManualSync } from "../../sync/tasks/syncManualTask";
import { waitForConnection } from "../../sync/tasks/waitForConnection";
import { hasOwnerLeft } from "../deviceOwner";
import { leaving } from "../login/leaving";

/** Milliseconds until what was just being entered is written. */
const TIME_TO_SAVE = 2000;
const BETWEEN_TRIES = 30_000;

function* restartOnceLeft(): SagaGenerator<void> {
  if (!(yield* call(hasOwnerLeft))) return;
  leaving.tell();
  yield* call(pause, TIME_TO_SAVE);
  restart.restart();
}

/**
 * Restarts somebody's own device when they have left the location: nothing of it stays on the screen or in memory, and the
 * start goes on with `leaveWithOwner`.
 */
export function* followOwner(): SagaGenerator<void> {
  if (!(yield* select(selectDevicePersonId))) return;
  yield* fork(followTablesInTask, ["Person"], restartOnceLeft);
  // The first sync may have been faster than this task.
  yield* restartOnceLeft();
}

/**
 * Has the device leave the location with its owner: sends what waits, and only then removes the location's data. Returns
 * if the owner is back before that.
 */
export function* leaveWithOwner(): SagaGenerator<void> {
  yield* put(startAt(SETUP_ROUTES.OWNER_LEFT));
  for (;;) {
    yield* waitForConnection();
    yield* runManualSync(syncManual());
    const { deviceId, deviceKey, statusCode } = yield* select(selectDeviceAuthState);
    // An administrator has removed the device, too, and with that the sync has removed the data.
    if (hasStatus({ statusCode }, DEVICE_DELETED_STATUS_CODE)) break;
    if (!(yield* call(hasOwnerLeft))) return;
    const { syncDownError } = yield* select(syncInfoSelector);
    if (deviceId && deviceKey && !syncDownError && (yield* call(sendLastChanges))) {
      yield* call(attempt, "DEVICE_NOT_DEACTIVATED", () =>
        DeviceHttpClient.deactivate([deviceId], { deviceId, deviceKey }),
      );
      yield* handleDeviceDeleted();
      break;
    }
    yield* call(pause, BETWEEN_TRIES);
  }
  // Without its location, this start can't go on.
  yield* take(startup);
}

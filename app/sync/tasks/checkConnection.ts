import { call, put, type SagaGenerator, spawn } from "typed-redux-saga";
import { DEVICE_DELETED_STATUS_CODE, HTTP_SUCCESS } from "../../core/constants";
import { onError } from "../../core/logging";
import { handleDeviceDeleted } from "../../credentials/deviceDeleted";
import { DeviceHttpClient } from "../../http/deviceHttpClient";
import { hasStatus } from "../../http/hasStatus";
import { REACHABLE, syncUp, updateSyncItems } from "../../state/syncInfo";

/** Asks an unreachable server whether it is back, and if so, requests a sync. */
export function* checkConnection(): SagaGenerator<void> {
  try {
    const { status, data } = yield* call(DeviceHttpClient.checkIn);
    if (status !== HTTP_SUCCESS) return;
    if (hasStatus(data, DEVICE_DELETED_STATUS_CODE)) {
      // Spawned, since it closes the screens to which this task belongs, and would end with them.
      yield* spawn(handleDeviceDeleted);
      return;
    }
    yield* put(updateSyncItems({ serverStatus: REACHABLE, syncDownError: false, syncUpError: false }));
    yield* put(syncUp());
  } catch (error) {
    onError("No established connection:", error);
  }
}

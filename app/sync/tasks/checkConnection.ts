import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { APP_TYPE, APP_VERSION, DEVICE_DELETED_STATUS_CODE, HTTP_SUCCESS } from "../../core/constants";
import { onError } from "../../core/logging";
import { DeviceHttpClient } from "../../http/deviceHttpClient";
import { hasStatus } from "../../http/hasStatus";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { REACHABLE, syncUp, updateSyncItems } from "../../state/syncInfo";

/** Asks a server that could not be reached whether it is back, and if so, for a pass. */
export function* checkConnection(): SagaGenerator<void> {
  const { deviceId, deviceKey } = yield* select(selectDeviceAuthState);
  try {
    const device = { deviceId, deviceKey, version: APP_VERSION, appType: APP_TYPE };
    const { status, data } = yield* call(DeviceHttpClient.status, device);
    if (status !== HTTP_SUCCESS || hasStatus(data, DEVICE_DELETED_STATUS_CODE)) return;
    yield* put(updateSyncItems({ serverStatus: REACHABLE, syncDownError: false, syncUpError: false }));
    yield* put(syncUp());
  } catch (error) {
    onError("No established connection:", error);
  }
}

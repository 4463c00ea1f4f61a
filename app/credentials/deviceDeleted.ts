import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { DEVICE_DELETED_STATUS_CODE } from "../core/constants";
import { onError } from "../core/logging";
import dbManager from "../database/DBManager";
import { SETUP_ROUTES } from "../router/setupRoutes";
import { startAt } from "../router/state";
import { deviceAuthResponse, selectDeviceAuthState } from "../state/auth/deviceAuth";
import { removeStoredLocation } from "../state/auth/storedLocations";
import { UNREACHABLE, updateServerStatus } from "../state/syncInfo";
import { LocationDataService } from "./locationData";

/** An administrator has removed this device from its location, so the location's data are deleted. */
export function* handleDeviceDeleted(): SagaGenerator<void> {
  const { locationId } = yield* select(selectDeviceAuthState);
  yield* put(updateServerStatus(UNREACHABLE));
  yield* put(deviceAuthResponse({ statusCode: DEVICE_DELETED_STATUS_CODE }));
  // First, since the other screens read the database.
  yield* put(startAt(SETUP_ROUTES.DEVICE_DELETED));
  if (!locationId) return;
  try {
    yield* call(() => dbManager.close());
    yield* call(LocationDataService.removeLocationData, locationId);
    yield* put(removeStoredLocation(locationId));
    // The server no longer accepts these credentials. Those for other locations stay.
    yield* put(deviceAuthResponse({ deviceId: null, deviceKey: null }));
  } catch (error) {
    onError("RemoveLocationError", error);
  }
}

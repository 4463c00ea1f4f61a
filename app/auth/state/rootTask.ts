import { all, call, fork, type SagaGenerator, takeEvery, takeLatest } from "typed-redux-saga";
import { getAvailableDeviceAccess } from "./accountAccess";
import { ADD_LOCATION, checkLocationUpdates, locationAccessRequest, updateLocations } from "./actions";
import { addLocation, refreshLocationNames, switchLocation, updateLocationNames } from "./locations";
import { authenticatePendingLocations } from "./pendingLocations";
import { authSaga } from "./session";

/** All of this subsystem that runs as long as the application does. */
export function* authRoot(): SagaGenerator<void> {
  yield* takeLatest(locationAccessRequest, getAvailableDeviceAccess);
  yield* takeLatest(ADD_LOCATION, addLocation);
  yield* takeEvery(checkLocationUpdates, updateLocationNames);
  yield* takeLatest(updateLocations, refreshLocationNames);
  yield* fork(authenticatePendingLocations);
  yield* all([call(authSaga), call(switchLocation)]);
}

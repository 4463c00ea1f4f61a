import { type SagaGenerator, takeEvery, takeLatest } from "typed-redux-saga";
import type { Tasks } from "../../core/store/moduleTasks";
import { ADD_LOCATION, checkLocationUpdates, updateLocations } from "../../state/auth/storedLocations";
import { startup } from "../../state/startup";
import { locationAccessRequest } from "../state/locationAccess";
import { getAvailableDeviceAccess } from "./accountAccess";
import { addLocation, refreshLocationNames, switchLocation, updateLocationNames } from "./locations";
import { authenticatePendingLocations } from "./pendingLocations";

function* locations(): SagaGenerator<void> {
  // `startup` ends a running sign-in, so that somebody who has gone back to the first screen isn't called away from
  // there.
  yield* takeLatest([locationAccessRequest, startup], function* (action) {
    if (locationAccessRequest.match(action)) yield* getAvailableDeviceAccess(action);
  });
  yield* takeLatest(ADD_LOCATION, addLocation);
  yield* takeEvery(checkLocationUpdates, updateLocationNames);
  yield* takeLatest(updateLocations, refreshLocationNames);
}

/** Tasks for connecting the device to locations and switching between them. */
export const authTasks: Tasks = { locations, authenticatePendingLocations, switchLocation };

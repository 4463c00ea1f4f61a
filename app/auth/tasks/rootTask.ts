import { type SagaGenerator, takeEvery, takeLatest } from "typed-redux-saga";
import type { Tasks } from "../../core/store/moduleTasks";
import { ADD_LOCATION, checkLocationUpdates, updateLocations } from "../../state/auth/storedLocations";
import { startup } from "../../state/startup";
import { locationAccessRequest } from "../state/locationAccess";
import { getAvailableDeviceAccess } from "./accountAccess";
import { addLocation, refreshLocationNames, switchLocation, updateLocationNames } from "./locations";
import { authenticatePendingLocations } from "./pendingLocations";

function* locations(): SagaGenerator<void> {
  // Whoever goes back to the intro meanwhile is not called away from there.
  yield* takeLatest([locationAccessRequest, startup], function* (action) {
    if (locationAccessRequest.match(action)) yield* getAvailableDeviceAccess(action);
  });
  yield* takeLatest(ADD_LOCATION, addLocation);
  yield* takeEvery(checkLocationUpdates, updateLocationNames);
  yield* takeLatest(updateLocations, refreshLocationNames);
}

/** How a device comes to its locations, and from one to another. */
export const authTasks: Tasks = { locations, authenticatePendingLocations, switchLocation };

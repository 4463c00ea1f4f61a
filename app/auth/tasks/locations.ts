import { call, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { getId } from "../../core/globalId";
import { logGeneral, onError } from "../../core/logging";
import { LocationDataService } from "../../credentials/locationData";
import { hydrateStoredLocations, setCurrentLocation } from "../../credentials/storedLocations";
import { restart } from "../../platform/restart";
import { selectRouteLocation } from "../../router/state";
import { selectCompanyId, selectLocationId, updateItem } from "../../state/auth/deviceAuth";
import {
  ADD_LOCATION,
  checkLocationUpdates,
  selectStoredLocations,
  startLoadingLocations,
  stopLoadingLocations,
  switchToLocation,
} from "../../state/auth/storedLocations";
import { setDataAside } from "../setDataAside";

/** Restarts with the set-up screens. The present location stays as it is. */
export function* addLocation(): SagaGenerator<void> {
  try {
    yield* call(setCurrentLocation, ADD_LOCATION);
    restart.restart();
  } catch (error) {
    onError("ErrorSwitchingLocations", error);
  }
}

/** Opens another stored location. The application restarts, so that nothing of the old one is left in memory. */
export function* switchLocation(): SagaGenerator<never> {
  for (;;) {
    const { locationId, shouldResync } = (yield* take(switchToLocation)).payload;
    try {
      const { pathname } = yield* select(selectRouteLocation);
      if (shouldResync) yield* call(setDataAside, locationId);
      yield* call(setCurrentLocation, locationId);
      logGeneral("SWITCH_LOCATION", { path: /^\/[a-z]*/i.exec(pathname)?.[0], json: pathname });
      restart.restart();
    } catch (error) {
      onError("ErrorSwitchingLocations", error);
    }
  }
}

/** Stores the names that the server has for the locations. */
export function* updateLocationNames({
  payload: { locations },
}: ReturnType<typeof checkLocationUpdates>): SagaGenerator<void> {
  try {
    const stored = yield* select(selectStoredLocations);
    const present = yield* select(selectLocationId);
    let hasChanged = false;
    for (const { id, name: locationName } of locations ?? []) {
      const known = stored.find(({ locationId }) => locationId === getId(id));
      if (!known || known.locationName === locationName) continue;
      hasChanged = true;
      yield* call(LocationDataService.mergeLocationData, known.locationId, { locationName });
      // The top bar shows the name from there.
      if (known.locationId === present) yield* put(updateItem("locationName", locationName));
    }
    if (hasChanged) yield* call(hydrateStoredLocations);
  } catch (error) {
    onError("CheckLocationUpdatesError", error);
  } finally {
    yield* put(stopLoadingLocations());
  }
}

/** Asks the server for the locations' names. It only knows those of the present company. */
export function* refreshLocationNames(): SagaGenerator<void> {
  yield* put(startLoadingLocations());
  try {
    const stored = yield* select(selectStoredLocations);
    const present = yield* select(selectCompanyId);
    const { fetchLocationNames } = yield* call(() => import("../Locations"));
    const ids = stored.filter(({ companyId }) => companyId === present).map(({ locationId }) => locationId);
    yield* put(checkLocationUpdates(yield* call(fetchLocationNames, ids)));
  } catch (error) {
    onError("UpdateLocationsError", error);
    yield* put(stopLoadingLocations());
  }
}

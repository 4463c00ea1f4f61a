import { call, put, race, type SagaGenerator, select, spawn, take } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { setContextInfo } from "../../core/context";
import { logGeneral, onError } from "../../core/logging";
import { isLocationDataLost, LocationDataService } from "../../credentials/locationData";
import { getPersonalMode, type PersonalMode } from "../../credentials/personalMode";
import { checkStoredAuthInfo, getInfoFileIds, setCurrentLocation } from "../../credentials/storedLocations";
import { CURRENT_LOCATION_FILE_PATH } from "../../database/paths";
import { files, FilesRefusedError } from "../../platform/files";
import { sqlite } from "../../platform/sqlite";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { push, startAt } from "../../router/state";
import { clearAuthState, deviceAuthResponse, selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { ADD_LOCATION, chooseLocation, type LocationCredentials } from "../../state/auth/storedLocations";
import { selectStartupStep, setStartupError, setStartupStep, START_UP_STEP } from "../../state/startup";

export interface DeviceConnection {
  readonly authInfo: LocationCredentials;
  /** The device was connected just now, and has none of the location's data. */
  readonly isConnectionNew: boolean;
}

const readLocation = async (locationId: string): Promise<LocationCredentials | null> => {
  try {
    return await LocationDataService.getLocationData(locationId);
  } catch (error) {
    onError("ReadLocationDataError", error, { locationId });
    return null;
  }
};

const readCurrentLocation = async (): Promise<LocationCredentials | null> => {
  const current = await LocationDataService.getCurrentLocation();
  return current && current !== ADD_LOCATION ? readLocation(current) : null;
};

/**
 * Whether somebody wants to add a location. That holds for one start only, so that the stored locations can be found
 * again.
 */
const takeWishForNewLocation = async (): Promise<boolean> => {
  if ((await LocationDataService.getCurrentLocation()) !== ADD_LOCATION) return false;
  await files.remove(CURRENT_LOCATION_FILE_PATH);
  return true;
};

/** The first screen for a device that is at no location. */
function* chooseSetupRoute(
  hasStoredLocations: boolean,
): SagaGenerator<"CHOOSE_OR_ADD_LOCATION" | "DEAUTHENTICATED" | "INTRODUCTION"> {
  const wantsNewLocation =
    (yield* call(takeWishForNewLocation)) ||
    (yield* select(selectStartupStep)) === START_UP_STEP.INTRODUCTION;
  if (wantsNewLocation) return "INTRODUCTION";
  if (hasStoredLocations) return "CHOOSE_OR_ADD_LOCATION";
  const current = yield* call(LocationDataService.getCurrentLocation);
  const known = current ? [current] : yield* call(getInfoFileIds);
  // Ends the start when they can't be read just now: whoever hears that the device has lost its access may delete everything.
  const lost = yield* call(() => Promise.all(known.map(isLocationDataLost)));
  if (!current) return "INTRODUCTION";
  if (lost.includes(false)) throw new Error("The location's credentials could not be read at first");
  return "DEAUTHENTICATED";
}

/** Waits until a person chooses one of the stored locations. */
function* chooseStoredLocation(): SagaGenerator<LocationCredentials> {
  for (;;) {
    const { payload } = yield* take(chooseLocation);
    if (payload.locationId) {
      const record = yield* call(readLocation, payload.locationId);
      if (record) return record;
      yield* put(setStartupError(new Error("The location's credentials cannot be read")));
    } else {
      yield* put(setStartupError(null));
      yield* put(setStartupStep("INTRODUCTION"));
      yield* put(push(SETUP_ROUTES.INTRODUCTION));
    }
  }
}

/** Fails in a browser that has no files for databases, which nobody should hear only after the set-up. Else it never ends. */
const waitForRefusal = () =>
  new Promise<never>((_, reject) => {
    sqlite.list().catch((error: unknown) => error instanceof FilesRefusedError && reject(error));
  });

function* open(
  record: LocationCredentials,
  { deviceMode, personId }: PersonalMode,
  isConnectionNew: boolean,
): SagaGenerator<DeviceConnection> {
  yield* put(deviceAuthResponse({ ...record, deviceMode, userId: personId }));
  setContextInfo(yield* select(selectDeviceAuthState));
  return { authInfo: record, isConnectionNew };
}

function* openStored(record: LocationCredentials): SagaGenerator<DeviceConnection> {
  yield* put(clearAuthState());
  return yield* open(record, yield* call(getPersonalMode, record.locationId), false);
}

/** Gives the location to open. Without one, the set-up screens come first. */
export function* getDeviceConnection(): SagaGenerator<DeviceConnection> {
  const current = yield* call(readCurrentLocation);
  if (current) return yield* openStored(current);

  const stored = yield* call(checkStoredAuthInfo);
  const migrated = yield* call(readCurrentLocation);
  if (migrated) return yield* openStored(migrated);

  logGeneral("DEVICE_NOT_CONNECTED", { storedLocations: stored.length });
  const route = yield* chooseSetupRoute(stored.length > 0);
  if (route === "INTRODUCTION")
    yield* spawn(attempt, "LEFT_BACKUPS_NOT_REMOVED", async () => {
      const { removeLeftBackups } = await import("../../credentials/leftBackups");
      await removeLeftBackups(null);
    });
  // Loaded here, since connected devices don't need it. It has to listen before the screens that use it appear.
  const { deviceAuth } = yield* call(() => import("./handshake"));
  yield* put(setStartupStep(route === "DEAUTHENTICATED" ? "INTRODUCTION" : route));
  yield* put(startAt(SETUP_ROUTES[route]));

  const { connected, chosen } = yield* race({
    connected: call(deviceAuth),
    chosen: call(chooseStoredLocation),
    refused: call(waitForRefusal),
  });
  if (connected) return yield* open(connected.authInfo, connected, true);
  if (!chosen) throw new Error("No location was connected or chosen");
  yield* call(setCurrentLocation, chosen.locationId);
  return yield* openStored(chosen);
}

import { logError, logGeneral, onError } from "../core/logging";
import { forgetRemoteConsole } from "../core/logging/remoteConsoleConfig";
import { STORAGE_KEY } from "../core/storageKeys";
import { dispatchAction, getState } from "../core/store/bridge";
import { getErrorMessage } from "../core/text/errorMessage";
import { isLocationDataLost, LocationDataService } from "../credentials/locationData";
import { SecureStorage } from "../credentials/secureStorage";
import { getInfoFileIds } from "../credentials/storedLocations";
import dbManager from "../database/DBManager";
import { getLocationIdFromDBName } from "../database/files";
import {
  CURRENT_LOCATION_FILE_PATH,
  ESTATES_PATH,
  LOCATION_INFO_PATH,
  MEDIA_PATH,
  SENT_PATH,
} from "../database/paths";
import { DeviceHttpClient } from "../http/deviceHttpClient";
import { cookies } from "../platform/cookies";
import { files } from "../platform/files";
import { keyValue } from "../platform/keyValue";
import { restart } from "../platform/restart";
import { sqlite } from "../platform/sqlite";
import { getCompanyLocationDeviceIds } from "../state/auth/deviceAuth";
import { removeStoredLocation, selectStoredLocations } from "../state/auth/storedLocations";
import { setDataAside } from "./setDataAside";

/** Tells the server that these devices have left their locations. Without credentials it can't be told. */
const deactivateDevices = async (removeDeviceIds: readonly string[]): Promise<void> => {
  const { deviceId, deviceKey } = await getState(getCompanyLocationDeviceIds);
  const [stored] = await getState(selectStoredLocations);
  const caller = deviceId && deviceKey ? { deviceId, deviceKey } : stored;
  if (caller) await DeviceHttpClient.deactivate(removeDeviceIds, caller);
};

const tellServer = async (tell: () => Promise<unknown>): Promise<void> => {
  try {
    await tell();
  } catch (error) {
    logError(`DEACTIVATE DEVICE ERROR: ${getErrorMessage(error)}`);
  }
};

const removeDatabases = async (): Promise<void> => {
  const names = (await sqlite.list()).filter(getLocationIdFromDBName);
  // All at once: a copy that is on its way to support may be in use, and must not keep the others.
  await Promise.all(names.map((name) => sqlite.remove(name)));
};

const removeFiles = async (): Promise<void> => {
  await files.remove(ESTATES_PATH);
  await files.remove(MEDIA_PATH);
  await files.remove(SENT_PATH);
  await files.remove(LOCATION_INFO_PATH);
  await files.remove(CURRENT_LOCATION_FILE_PATH);
};

/**
 * Deletes the data of all locations, and goes on when a step fails. Only the note of who used the device is kept. Close the
 * database before, and restart the application after it.
 */
export const nukeApp = async (): Promise<void> => {
  await tellServer(async () => {
    const locations = await getState(selectStoredLocations);
    if (locations.length > 0) await deactivateDevices(locations.map(({ deviceId }) => deviceId));
  });
  const kept = await keyValue.get(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS).catch(() => null);
  const steps = [
    () => keyValue.clear(),
    () => SecureStorage.clearAsync(),
    () => cookies.clear(),
    forgetRemoteConsole,
    removeDatabases,
    removeFiles,
    async () => {
      if (kept !== null) await keyValue.set(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS, kept);
    },
  ];
  for (const step of steps) await step().catch((error: unknown) => onError("WIPE_STEP_FAILED", error));
};

/** Goes on when closing fails: the data have to be deleted in any case. */
const closeDatabase = (): Promise<unknown> =>
  dbManager.close().catch((error: unknown) => onError("DATABASE_NOT_CLOSED", error));

/** Signs out of a device that belongs to one person, which deletes all data. */
export const signOutOfDevice = async (): Promise<void> => {
  await closeDatabase();
  await nukeApp();
  restart.restart();
};

/** Removes the device from a location. The database must be closed if it is the open one's. */
export const removeLocation = async (locationId: string): Promise<void> => {
  const location = await LocationDataService.getLocationData(locationId).catch(() => null);
  if (location) await tellServer(() => DeviceHttpClient.deactivate([location.deviceId], location));
  await LocationDataService.removeLocationData(locationId);
  await dispatchAction(removeStoredLocation(locationId));
};

/** Leaves a location. If it was the only one, all data are deleted. */
const leave = async (locationId: string | null | undefined, everything: boolean): Promise<void> => {
  await closeDatabase();
  const others = (await getInfoFileIds()).filter((id) => id !== locationId);
  // One whose record can't be read just now is still there.
  const areLost = await Promise.all(others.map((id) => isLocationDataLost(id).catch(() => false)));
  if (everything || !locationId || areLost.every(Boolean)) await nukeApp();
  else await removeLocation(locationId);
};

/** Tells the logs from where the reset came. */
export type ResetOrigin =
  | "device_deactivated"
  | "general_settings_change_location"
  | "general_settings_reset"
  | "location_actions_sheet";

/**
 * Starts over, always with a restart at the end. With `renewAuthDeviceKey` the device leaves the location, otherwise it
 * downloads the location again. Other locations stay unless `everything` is true, since people were only told of this
 * one.
 */
export const resetApp = async (
  origin: ResetOrigin,
  renewAuthDeviceKey: boolean,
  everything = false,
): Promise<void> => {
  logGeneral("APP_RESET", { origin });
  const { locationId } = await getState(getCompanyLocationDeviceIds);
  try {
    if (locationId && !renewAuthDeviceKey && !everything) await setDataAside(locationId);
    else await leave(locationId, everything);
    await keyValue.set(STORAGE_KEY.APP_HAS_RESET, "true");
  } catch (error) {
    onError("APP_RESET_FAILED", error);
  }
  restart.restart();
};

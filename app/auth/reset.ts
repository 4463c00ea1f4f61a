import { logError, logGeneral, onError } from "../core/logging";
import { forgetRemoteConsole } from "../core/logging/remoteConsoleConfig";
import { STORAGE_KEY } from "../core/storageKeys";
import { dispatchAction, getState } from "../core/store/bridge";
import { getErrorMessage } from "../core/text/errorMessage";
import { LocationDataService } from "../credentials/locationData";
import { SecureStorage } from "../credentials/secureStorage";
import { retrieveStoredLocations } from "../credentials/storedLocations";
import dbManager from "../database/DBManager";
import { checkIsDbFilename } from "../database/files";
import { CURRENT_LOCATION_FILE_PATH, LOCATION_INFO_PATH, MEDIA_PATH } from "../database/paths";
import { DeviceHttpClient } from "../http/deviceHttpClient";
import { files } from "../platform/files";
import { keyValue } from "../platform/keyValue";
import { restart } from "../platform/restart";
import { sqlite } from "../platform/sqlite";
import { getCompanyLocationDeviceIds } from "../state/auth/deviceAuth";
import { removeStoredLocation, selectStoredLocations } from "../state/auth/storedLocations";
import { setDataAside } from "./setDataAside";

/** Tells the server that these devices have left their locations. Without any credentials there is nobody to tell. */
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

const removeFiles = async (): Promise<void> => {
  await files.remove(LOCATION_INFO_PATH);
  await files.remove(CURRENT_LOCATION_FILE_PATH);
  await files.remove(MEDIA_PATH);
  for (const name of await sqlite.list()) if (checkIsDbFilename(name)) await sqlite.remove(name);
};

/**
 * Deletes the data of every location, whatever fails on the way. Only database backups and the note of how the
 * device was used stay. The database must be closed before, and the application restarted after.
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
    forgetRemoteConsole,
    removeFiles,
    async () => {
      if (kept !== null) await keyValue.set(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS, kept);
    },
  ];
  for (const step of steps) await step().catch((error: unknown) => onError("WIPE_STEP_FAILED", error));
};

/** Whatever keeps it open must not keep the data on a device that is left. */
const closeDatabase = (): Promise<unknown> =>
  dbManager.close().catch((error: unknown) => onError("DATABASE_NOT_CLOSED", error));

/** The way out of a device that belongs to one person. */
export const signOutOfDevice = async (): Promise<void> => {
  await closeDatabase();
  await nukeApp();
  restart.restart();
};

/** The device leaves a location. The open one's database must be closed before. */
export const removeLocation = async (locationId: string): Promise<void> => {
  const location = await LocationDataService.getLocationData(locationId).catch(() => null);
  if (location) await tellServer(() => DeviceHttpClient.deactivate([location.deviceId], location));
  await LocationDataService.removeLocationData(locationId);
  await dispatchAction(removeStoredLocation(locationId));
};

/** Without any other location nothing of the device's data is needed any more. */
const leave = async (locationId: string | null | undefined, everything: boolean): Promise<void> => {
  await closeDatabase();
  const others = (await retrieveStoredLocations()).filter((location) => location.locationId !== locationId);
  if (everything || !locationId || others.length === 0) await nukeApp();
  else await removeLocation(locationId);
};

/** Names the place that asked, for the logs. */
export type ResetOrigin =
  | "device_deactivated"
  | "general_settings_change_location"
  | "general_settings_reset"
  | "location_actions_sheet";

/**
 * Starts over, and always ends in a restart. Without `renewAuthDeviceKey` the location is downloaded anew; with it
 * the device leaves the location. Other locations stay, since people are told of this one only, unless
 * `everything` is to go.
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

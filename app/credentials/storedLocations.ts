import { logGeneral, onError } from "../core/logging";
import { dispatchAction } from "../core/store/bridge";
import { nowInSeconds } from "../core/time";
import {
  CURRENT_LOCATION_FILE_PATH,
  getLegacyInternalFilesPath,
  getLocationIdFromFileName,
  getLocationMediaFilesPath,
  LOCATION_INFO_PATH,
} from "../database/paths";
import { files } from "../platform/files";
import {
  type LocationCredentials,
  setStoredLocationAccessTime,
  storeLocations,
} from "../state/auth/storedLocations";
import { LocationDataService, parseCredentials, readLocationInfoFile } from "./locationData";
import { LEGACY_DEVICE_AUTH_INFO_KEY, SecureStorage } from "./secureStorage";

/** The id of the location that the next start opens, or `ADD_LOCATION` to add one. */
export const setCurrentLocation = (location: string): Promise<void> =>
  files.write(CURRENT_LOCATION_FILE_PATH, location);

/** The ids of the locations that have an info file, whether or not it can be decrypted. */
export const getInfoFileIds = async (): Promise<readonly string[]> => {
  const names = await files.list(LOCATION_INFO_PATH).catch(async (error: unknown) => {
    if (await files.isFolder(LOCATION_INFO_PATH)) throw error;
    return [];
  });
  return names.flatMap((name) => getLocationIdFromFileName(name) || []);
};

/** Reads each record by itself, so that an unreadable one doesn't hide the others. */
const readEach = async (
  ids: readonly string[],
  read: (id: string) => Promise<LocationCredentials>,
): Promise<readonly LocationCredentials[]> => {
  const records = await Promise.all(
    ids.map((id) =>
      read(id).catch((error: unknown) => {
        onError("GetStoredLocationsError", error, { locationId: id });
        return [];
      }),
    ),
  );
  return records.flat();
};

export const retrieveStoredLocations = async (): Promise<readonly LocationCredentials[]> =>
  readEach(await getInfoFileIds(), (id) =>
    readLocationInfoFile(id).catch(() => LocationDataService.getLocationData(id)),
  );

const readStoredLocations = (): Promise<readonly LocationCredentials[]> =>
  retrieveStoredLocations().catch((error: unknown) => {
    onError("GetStoredLocationsError", error);
    return [];
  });

/** Reads the device's locations into the store. Never fails. */
export const hydrateStoredLocations = async (): Promise<void> =>
  dispatchAction(storeLocations(await readStoredLocations()));

export const setLocationAccessTime = async ({
  locationId,
}: Pick<LocationCredentials, "locationId">): Promise<void> => {
  const accessTimestamp = nowInSeconds();
  await dispatchAction(setStoredLocationAccessTime(locationId, accessTimestamp));
  await LocationDataService.mergeLocationData(locationId, { accessTimestamp });
};

/**
 * Takes over the record of an older version, which had one for the whole device. Gives the id of its location, or null.
 */
const migrateLegacyAuthInfo = async (): Promise<string | null> => {
  const text = await SecureStorage.getLegacyAuthInfo();
  if (!text) return null;
  const record = parseCredentials(text);
  await LocationDataService.setLocationData(record.locationId, record);
  await setCurrentLocation(record.locationId);
  await SecureStorage.deleteItem(LEGACY_DEVICE_AUTH_INFO_KEY);
  return record.locationId;
};

/** Takes over the media of an older version, which had a folder for its only location. */
const migrateLegacyInternalFiles = async (locationId: string): Promise<void> => {
  try {
    const legacyPath = getLegacyInternalFilesPath();
    if (await files.isFolder(legacyPath)) await files.move(legacyPath, getLocationMediaFilesPath(locationId));
  } catch (error) {
    onError("MigrateLegacyInternalFilesFailed", error);
  }
};

interface StoredAuthInfo {
  /** The location id. */
  readonly key: string;
  /** The credentials as JSON text. */
  readonly value: string;
}

/** Restores credentials that are missing in the secure storage from the info files, and gives them. */
const checkForCleanState = async (
  entries: readonly StoredAuthInfo[],
): Promise<readonly LocationCredentials[]> => {
  const known = new Set(entries.map(({ key }) => key));
  const lost = (await retrieveStoredLocations()).filter(({ locationId }) => !known.has(locationId));
  for (const record of lost) {
    logGeneral("RestoreLocationCredentials", { locationId: record.locationId });
    await LocationDataService.setLocationData(record.locationId, record);
  }
  return lost;
};

/** Takes over what older versions have stored, and gives the credentials for all locations. */
export const checkStoredAuthInfo = async (): Promise<readonly StoredAuthInfo[]> => {
  try {
    const migrated = await migrateLegacyAuthInfo().catch((error: unknown) => {
      // The old record is tried again at the next start. Other locations can still be opened.
      onError("CheckStoredAuthInfoFailed", error);
      return null;
    });
    if (migrated) {
      await migrateLegacyInternalFiles(migrated);
      await hydrateStoredLocations();
    }
    const [items = []] = await SecureStorage.getAllItems();
    const entries = items
      .filter(({ key }) => key !== LEGACY_DEVICE_AUTH_INFO_KEY)
      .map(({ key, value }) => ({ key, value }));
    const lost = await checkForCleanState(entries);
    return [...entries, ...lost.map((record) => ({ key: record.locationId, value: JSON.stringify(record) }))];
  } catch (error) {
    onError("CheckStoredAuthInfoFailed", error);
    return [];
  }
};

export interface LocationOption {
  readonly label: string;
  readonly value: string;
}

/**
 * The locations to choose from after a start without one. Never fails. They come from the secure storage: an iPhone
 * keeps that when the application is removed, and nothing else.
 */
export const getStoredLocations = async (): Promise<readonly LocationOption[]> => {
  const stored = await checkStoredAuthInfo();
  const records = await readEach(
    stored.map(({ key }) => key),
    LocationDataService.getLocationData,
  );
  return records.map(({ locationName, locationId }) => ({ label: locationName, value: locationId }));
};

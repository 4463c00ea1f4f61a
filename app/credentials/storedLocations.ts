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

/** A location id, or `ADD_LOCATION` for a new location at the next start. */
export const setCurrentLocation = (location: string): Promise<void> =>
  files.write(CURRENT_LOCATION_FILE_PATH, location);

const getInfoFileIds = async (): Promise<readonly string[]> => {
  const names = await files.list(LOCATION_INFO_PATH).catch(async (error: unknown) => {
    if (await files.isFolder(LOCATION_INFO_PATH)) throw error;
    return [];
  });
  return names.flatMap((name) => getLocationIdFromFileName(name) || []);
};

/** One record that cannot be read must not hide the other locations. */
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

/** Brings the connected locations into the store. Never fails. */
export const hydrateStoredLocations = async (): Promise<void> =>
  dispatchAction(storeLocations(await readStoredLocations()));

export const setLocationAccessTime = async ({
  locationId,
}: Pick<LocationCredentials, "locationId">): Promise<void> => {
  const accessTimestamp = nowInSeconds();
  await dispatchAction(setStoredLocationAccessTime(locationId, accessTimestamp));
  await LocationDataService.mergeLocationData(locationId, { accessTimestamp });
};

/** Older versions kept one record for the whole device. Gives the id of its location, or null. */
const migrateLegacyAuthInfo = async (): Promise<string | null> => {
  const text = await SecureStorage.getLegacyAuthInfo();
  if (!text) return null;
  const record = parseCredentials(text);
  await LocationDataService.setLocationData(record.locationId, record);
  await setCurrentLocation(record.locationId);
  await SecureStorage.deleteItem(LEGACY_DEVICE_AUTH_INFO_KEY);
  return record.locationId;
};

/** Older versions kept the media of their one location in a folder of its own. */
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

/** The credentials of connected locations that the secure store has lost. They go back into it. */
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

/** Moves what older versions stored, and gives the credentials of all connected locations. */
export const checkStoredAuthInfo = async (): Promise<readonly StoredAuthInfo[]> => {
  try {
    const migrated = await migrateLegacyAuthInfo().catch((error: unknown) => {
      // The old record stays for the next start; the other locations open all the same.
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
 * What the welcome-back screen offers. Never fails. An iPhone from which the application was removed has kept the secure store,
 * and nothing else.
 */
export const getStoredLocations = async (): Promise<readonly LocationOption[]> => {
  const stored = await checkStoredAuthInfo();
  const records = await readEach(
    stored.map(({ key }) => key),
    LocationDataService.getLocationData,
  );
  return records.map(({ locationName, locationId }) => ({ label: locationName, value: locationId }));
};

import { onError } from "../core/logging";
import { isRecord, type JsonRecord, parseJson } from "../core/records/json";
import { STORAGE_KEY } from "../core/storageKeys";
import { getDBNameFromAuthInfo, getLocationIdFromDBName } from "../database/files";
import {
  CURRENT_LOCATION_FILE_PATH,
  getEstatePath,
  getLocationInfoFilePath,
  getLocationMediaFilesPath,
  SENT_PATH,
} from "../database/paths";
import { createQueue } from "../platform/createQueue";
import { files } from "../platform/files";
import { keyValue } from "../platform/keyValue";
import { sqlite } from "../platform/sqlite";
import type { LocationCredentials } from "../state/auth/storedLocations";
import { SecureStorage } from "./secureStorage";

const REQUIRED = ["deviceKey", "deviceId", "locationId", "locationName", "companyId", "companyName"];
const STORED = [
  ...REQUIRED,
  "customDomain",
  "authKeyId",
  "graphQLToken",
  "personalQraphQLToken",
  "accessTimestamp",
];

const isComplete = (record: JsonRecord): record is JsonRecord & LocationCredentials =>
  REQUIRED.every((field) => typeof record[field] === "string" && record[field] !== "");

/**
 * The fields of a connection that are stored. Fails when some are missing without which the location can't be opened.
 */
export const getMinRequiredAuthInfo = (record: unknown): LocationCredentials => {
  const fields = isRecord(record) ? Object.entries(record) : [];
  const stored = Object.fromEntries(
    fields.filter(([name, value]) => STORED.includes(name) && value !== undefined),
  );
  if (!isComplete(stored)) throw new Error("Auth Info Invalid");
  return stored;
};

export const parseCredentials = (text: string): LocationCredentials =>
  getMinRequiredAuthInfo(parseJson(text));

export const readLocationInfoFile = async (locationId: string): Promise<LocationCredentials> =>
  parseCredentials(await files.readText(getLocationInfoFilePath(locationId)));

const read = async (locationId: string): Promise<LocationCredentials> => {
  try {
    const item = await SecureStorage.getItem(locationId);
    if (item) return parseCredentials(item);
  } catch (error) {
    // A device can lose the key of its secure storage. The info file still has what is needed to open the location.
    onError("ReadSecureLocationDataError", error);
  }
  return readLocationInfoFile(locationId);
};

/** Browsers fail like this when they have a record, but have lost the key that encrypts it. */
const ignoreLostKey = (error: unknown): null => {
  if (error instanceof Error && error.name === "OperationError") return null;
  throw error;
};

/**
 * Whether neither place has a record that can be used. Fails while one of them can't be read, since the record may be
 * there.
 */
export const isLocationDataLost = async (locationId: string): Promise<boolean> => {
  const path = getLocationInfoFilePath(locationId);
  const readInfoFile = async () => ((await files.exists(path)) ? files.readText(path) : null);
  const texts = await Promise.all([
    SecureStorage.getItem(locationId).catch(ignoreLostKey),
    readInfoFile().catch(ignoreLostKey),
  ]);
  const records = texts.map((text) => parseJson(text ?? "null"));
  return !records.some((record) => isRecord(record) && isComplete(record));
};

const write = async (locationId: string, record: LocationCredentials): Promise<void> => {
  const text = JSON.stringify(record);
  await SecureStorage.setItem(locationId, text);
  await files.write(getLocationInfoFilePath(locationId), text);
};

/** Lists that somebody asked for wait in one queue for all locations until they are made. */
const forgetRequestedLists = async (locationId: string): Promise<void> => {
  const stored = await keyValue.get(STORAGE_KEY.AD_HOC_LIST_GENERATION_QUEUE);
  const requests = parseJson(stored ?? "[]");
  if (!Array.isArray(requests)) return;
  const others = requests.filter((request) => !isRecord(request) || request.locationId !== locationId);
  if (others.length < requests.length)
    await keyValue.set(STORAGE_KEY.AD_HOC_LIST_GENERATION_QUEUE, JSON.stringify(others));
};

/** Records are changed one after the other, so that no change is undone by another. */
const inTurn = createQueue();

/** The stored connection of each location. */
export const LocationDataService = {
  getLocationData: read,

  setLocationData: (locationId: string, record: LocationCredentials): Promise<void> =>
    inTurn(() => write(locationId, record)),

  /** Changes a stored record. Fails if there is none. */
  mergeLocationData: (
    locationId: string,
    fields: Partial<LocationCredentials>,
  ): Promise<LocationCredentials> =>
    inTurn(async () => {
      const record = { ...(await read(locationId)), ...fields };
      await write(locationId, record);
      return record;
    }),

  /** The id of the location to open, `ADD_LOCATION`, or null. */
  getCurrentLocation: (): Promise<string | null> =>
    files.readText(CURRENT_LOCATION_FILE_PATH).catch(async (error: unknown) => {
      // Only looked for after a failure: each start waits for this file, and most devices have it.
      if (await files.exists(CURRENT_LOCATION_FILE_PATH)) throw error;
      return null;
    }),

  /**
   * Deletes everything about a location, with its backups. Its database must be closed. The credentials go last: as long
   * as they are there, a removal that was cut short can be done again. What it left would return with the location otherwise.
   */
  removeLocationData: (locationId: string): Promise<void> =>
    inTurn(async () => {
      await forgetRequestedLists(locationId);
      await files.remove(getEstatePath(getDBNameFromAuthInfo({ locationId })));
      for (const name of await sqlite.list())
        if (getLocationIdFromDBName(name) === locationId) await sqlite.remove(name);
      await files.remove(getLocationMediaFilesPath(locationId));
      await files.remove(SENT_PATH);
      if ((await LocationDataService.getCurrentLocation()) === locationId)
        await files.remove(CURRENT_LOCATION_FILE_PATH);
      await files.remove(getLocationInfoFilePath(locationId));
      await SecureStorage.deleteItem(locationId);
    }),
};

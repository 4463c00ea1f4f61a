/*
 * Checks which backups `removeLeftBackups` deletes, using real records and database files on the
 * platform's storage. Before each test the device gets four locations that differ in where a
 * record of them is left. The first two tests expect deletions, and the cases at the end each make
 * one source of knowledge unreadable or doubtful and expect that no file goes.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { STORAGE_KEY } from "../core/storageKeys";
import { newId } from "../core/uuid";
import { CURRENT_LOCATION_FILE_PATH, getLocationInfoFilePath, LOCATION_INFO_PATH } from "../database/paths";
import { files } from "../platform/files";
import { keyValue } from "../platform/keyValue";
import { secureStore } from "../platform/secureStore";
import { sqlite } from "../platform/sqlite";
import { ADD_LOCATION } from "../state/auth/storedLocations";
import { removeLeftBackups } from "./leftBackups";
import { LocationDataService } from "./locationData";
import { SecureStorage } from "./secureStorage";
import { setCurrentLocation } from "./storedLocations";

/**
 * `open` has both records, `inSecureStorage` lacks the info file, `damaged` has nothing but an
 * unreadable info file, and `left` has neither.
 */
const [open, inSecureStorage, damaged, left] = [newId(), newId(), newId(), newId()];

/** A device at three locations, with what an older version kept of a fourth. */
beforeEach(async () => {
  const names = { locationName: "Harborside", companyId: newId(), companyName: "Alder" };
  for (const locationId of [open, inSecureStorage])
    await LocationDataService.setLocationData(locationId, {
      ...names,
      locationId,
      deviceId: newId(),
      deviceKey: newId(),
    });
  await files.remove(getLocationInfoFilePath(inSecureStorage));
  // The content can't be parsed, but the ids are taken from the file names, so this location still
  // counts as one of the device's.
  await files.write(getLocationInfoFilePath(damaged), "\0");
  await setCurrentLocation(open);
  await keyValue.clear();
  for (const id of [open, inSecureStorage, damaged, left])
    for (const name of [`${id}.db`, `backup_1_${id}.db`]) await (await sqlite.open(name)).close();
});

test("backups of a location that the device has left go, and nothing else", async () => {
  const before = await sqlite.list();
  await removeLeftBackups(open);
  expect(await sqlite.list()).toEqual(before.filter((name) => name !== `backup_1_${left}.db`));
});

test("a device that has left its only location keeps no backup of it, also before it is connected again", async () => {
  await files.remove(LOCATION_INFO_PATH);
  await files.remove(CURRENT_LOCATION_FILE_PATH);
  await SecureStorage.clearAsync();
  // With null, no info file is required for an open location, and the missing current location
  // matches it. All four backups go.
  await removeLeftBackups(null);
  expect((await sqlite.list()).filter((name) => name.startsWith("backup"))).toEqual([]);
});

const locked = new Error("The keychain is locked");

// The first two causes make the function reject. The others let it return early: the open location
// has no info file, the next location is another one, or the waiting codes aren't an empty list.
test.each<readonly [string, () => unknown]>([
  ["the secure storage can't be read", () => vi.spyOn(secureStore, "getAll").mockRejectedValue(locked)],
  ["the info files can't be read", () => vi.spyOn(files, "list").mockRejectedValue(locked)],
  ["the info files are gone", () => files.remove(LOCATION_INFO_PATH)],
  ["somebody adds a location", () => setCurrentLocation(ADD_LOCATION)],
  ["a location waits to be connected", () => keyValue.set(STORAGE_KEY.PENDING_AUTH_CODES, '["MILL"]')],
])("every backup stays while %s", async (_, cause) => {
  // Otherwise the storage would still be locked when the next test prepares its device.
  onTestFinished(() => void vi.restoreAllMocks());
  const before = await sqlite.list();
  await cause();
  // Accepts both outcomes, a quiet return or a rejection, but a rejection only with the error that
  // was planted.
  await removeLeftBackups(open).catch((error: unknown) => expect(error).toBe(locked));
  expect(await sqlite.list()).toEqual(before);
});

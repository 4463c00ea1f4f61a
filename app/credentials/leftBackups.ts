import { STORAGE_KEY } from "../core/storageKeys";
import { checkIsDbFilename, getLocationIdFromDBName } from "../database/files";
import { keyValue } from "../platform/keyValue";
import { sqlite } from "../platform/sqlite";
import { LocationDataService } from "./locationData";
import { SecureStorage } from "./secureStorage";
import { getInfoFileIds } from "./storedLocations";

/**
 * Deletes backups of locations that the device has left, which older versions kept. Does nothing while it isn't certain
 * which locations the device has. `openLocationId` is null where it has none.
 */
export const removeLeftBackups = async (openLocationId: string | null): Promise<void> => {
  const backups = (await sqlite.list()).flatMap((name) => {
    const locationId = checkIsDbFilename(name) ? null : getLocationIdFromDBName(name);
    return locationId && locationId !== openLocationId ? { name, locationId } : [];
  });
  if (backups.length === 0) return;
  // Any of these fails when it can't be read just now.
  const [infoFileIds, [items = []], nextLocation, waitingCodes] = await Promise.all([
    getInfoFileIds(),
    SecureStorage.getAllItems(),
    LocationDataService.getCurrentLocation(),
    keyValue.get(STORAGE_KEY.PENDING_AUTH_CODES),
  ]);
  const isChanging = nextLocation !== openLocationId || (waitingCodes ?? "[]") !== "[]";
  if (isChanging || (openLocationId !== null && !infoFileIds.includes(openLocationId))) return;
  const storedIds = [...infoFileIds, ...items.map(({ key }) => key)];
  for (const { name, locationId } of backups) if (!storedIds.includes(locationId)) await sqlite.remove(name);
};

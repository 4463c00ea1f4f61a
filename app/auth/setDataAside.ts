import dbManager from "../database/DBManager";
import { getDBNameFromAuthInfo } from "../database/files";
import { sqlite } from "../platform/sqlite";

/** Has the next start download the location again. The new database takes over changes that the server doesn't have. */
export const setDataAside = async (locationId: string): Promise<void> => {
  // Without a database, the location is downloaded anyway.
  if (await sqlite.exists(getDBNameFromAuthInfo({ locationId }))) await dbManager.moveDBToBackup(locationId);
};

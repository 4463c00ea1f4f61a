import dbManager from "../database/DBManager";
import { getDBNameFromAuthInfo } from "../database/files";
import { sqlite } from "../platform/sqlite";

/** The next start downloads the location anew. What has not reached the server yet goes over into the new database. */
export const setDataAside = async (locationId: string): Promise<void> => {
  // Without a database there is nothing to move, and the location is downloaded all the same.
  if (await sqlite.exists(getDBNameFromAuthInfo({ locationId }))) await dbManager.moveDBToBackup(locationId);
};

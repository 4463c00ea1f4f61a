import type { Connection } from "../../database";

/** Id of the row with the server time of the last complete download, from which the next one goes on. */
export const LAST_SYNC_ID = "APP";

/** Unix seconds; 0 while the location's data is not on the device. */
export const readLastSync = async (connection: Connection): Promise<number> => {
  const row = await connection.getRepository("LastSyncedTimes").findOne({ where: { id: LAST_SYNC_ID } });
  return row?.timestamp ?? 0;
};

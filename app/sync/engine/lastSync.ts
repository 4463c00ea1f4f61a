import { nowInSeconds } from "../../core/time";
import type { Connection } from "../../database";

/** Id of the row with the server time of the last complete download, from which the next one goes on. */
export const LAST_SYNC_ID = "APP";

/** Unix seconds; 0 while the location's data is not on the device. */
export const readLastSync = async (connection: Connection): Promise<number> => {
  const row = await connection.getRepository("LastSyncedTimes").findOne({ where: { id: LAST_SYNC_ID } });
  return row?.timestamp ?? 0;
};

/** When that was, for people to read: the server names it by the version of its rows, which can be ahead of the time. */
export const timeOfSync = (lastSync: number): number => Math.min(lastSync, nowInSeconds());

import type { Connection } from "../../database";
import { SyncHttpClient } from "../../http/syncHttpClient";
import { commitRemoteTableUpdates, tablesComingDown } from "./commit";
import { inTurn } from "./exchange";
import { LAST_SYNC_ID, readLastSync } from "./lastSync";
import { commitReceivedTables } from "./receivedTables";
import { createUnreadableError, DeviceDeletedError, findRefusal } from "./refusals";

export interface Received {
  /** Server time, in unix seconds. */
  readonly lastSyncTimestamp: number;
  readonly syncedTables: readonly string[];
}

/**
 * Brings what changed on the server since the last time. That time moves on only when everything is written: after
 * a failure the same rows come again.
 */
export const receiveData = (connection: Connection): Promise<Received> =>
  inTurn(async () => {
    const lastSync = await readLastSync(connection);
    if (lastSync === 0) throw new Error("The location's data was not downloaded yet");
    const { data: answer } = await SyncHttpClient.syncDown(lastSync, tablesComingDown);
    const refusal = findRefusal(answer);
    if (refusal instanceof DeviceDeletedError) throw refusal;
    const tables = answer.data ?? [];
    if (!Array.isArray(tables)) throw createUnreadableError();

    // Some servers write the time as text.
    const lastSyncTimestamp = Number.parseInt(String(answer.proposedServerTimeStamp), 10) || lastSync;
    const syncedTables = await commitReceivedTables(tables, (rows) =>
      commitRemoteTableUpdates(connection, rows, lastSyncTimestamp),
    );
    // With an error the server may have left something out.
    if (refusal) throw refusal;

    const times = connection.getRepository("LastSyncedTimes");
    times.upsert({ id: LAST_SYNC_ID, timestamp: lastSyncTimestamp });
    await times.save({ durability: "NORMAL" });
    return { lastSyncTimestamp, syncedTables };
  });

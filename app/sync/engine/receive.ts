import { logSyncDown } from "../../core/logging";
import type { Connection } from "../../database";
import { findEntity } from "../../database/entities";
import { SyncHttpClient, type TableRows } from "../../http/syncHttpClient";
import { commitRemoteTableUpdates, tablesComingDown } from "./commit";
import { inTurn } from "./exchange";
import { LAST_SYNC_ID, readLastSync } from "./lastSync";
import { forgetToldRows, notOlderThanTold } from "./overtakenRows";
import { commitReceivedTables } from "./receivedTables";
import { createUnreadableError, DeviceDeletedError, findRefusal } from "./refusals";

interface Received {
  /** Server time, in unix seconds. */
  readonly lastSyncTimestamp: number;
  readonly syncedTables: readonly string[];
}

/** Names the rows that came, for whoever has to find out later why one of them changed. */
const nameRows = (tables: readonly TableRows[]) =>
  tables.map(({ table: tableName, keys, rows }) => {
    const primaryKeys = findEntity(tableName)?.primaryKeys ?? [];
    const places = primaryKeys.map((key) => keys.indexOf(key));
    const itemIds = rows.map((row) => places.map((at) => row[at]).join(":"));
    return { tableName, identifier: primaryKeys.join(":"), itemIds };
  });

/**
 * Brings what changed on the server since the last time. That time moves on only when everything is written: after
 * a failure the same rows come again.
 */
export const receiveData = (connection: Connection): Promise<Received> =>
  inTurn(async () => {
    const lastSync = await readLastSync(connection);
    if (lastSync === 0) throw new Error("The location's data was not downloaded yet");
    forgetToldRows();
    const { data: answer } = await SyncHttpClient.syncDown(lastSync, tablesComingDown);
    const refusal = findRefusal(answer);
    if (refusal instanceof DeviceDeletedError) throw refusal;
    const tables = answer.data ?? [];
    if (!Array.isArray(tables)) throw createUnreadableError();

    // Some servers write the time as text.
    const lastSyncTimestamp = Number.parseInt(String(answer.proposedServerTimeStamp), 10) || lastSync;
    if (tables.length > 0) {
      const json = JSON.stringify(nameRows(tables));
      logSyncDown("syncDown data", { json, syncedTime: lastSyncTimestamp });
    }
    const syncedTables = await commitReceivedTables(tables, (rows) =>
      commitRemoteTableUpdates(connection, notOlderThanTold(rows, lastSyncTimestamp), lastSyncTimestamp),
    );
    // With an error the server may have left something out.
    if (refusal) throw refusal;

    const times = connection.getRepository("LastSyncedTimes");
    times.upsert({ id: LAST_SYNC_ID, timestamp: lastSyncTimestamp });
    await times.save({ durability: "NORMAL" });
    return { lastSyncTimestamp, syncedTables };
  });

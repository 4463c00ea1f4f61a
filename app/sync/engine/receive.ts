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

const waiting = new Set<() => void>();

/** Resolves once a download has succeeded that begins from now on. */
export const nextDownload = (): Promise<void> => new Promise((resolve) => void waiting.add(resolve));

/** Logs the ids of all rows that have come, to find out later why one has changed. */
const nameRows = (tables: readonly TableRows[]) =>
  tables.map(({ table: tableName, keys, rows }) => {
    const primaryKeys = findEntity(tableName)?.primaryKeys ?? [];
    const places = primaryKeys.map((key) => keys.indexOf(key));
    const itemIds = rows.map((row) => places.map((at) => row[at]).join(":"));
    return { tableName, identifier: primaryKeys.join(":"), itemIds };
  });

/**
 * Downloads what has changed on the server since the last time. That time is stored only after everything is written,
 * so that the same rows come again after a failure.
 */
export const receiveData = (connection: Connection): Promise<Received> =>
  inTurn(async () => {
    const lastSync = await readLastSync(connection);
    if (lastSync === 0) throw new Error("The location's data was not downloaded yet");
    forgetToldRows();
    const awaiting = [...waiting];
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
    // After an error the server may have left rows out, so the time isn't stored.
    if (refusal) throw refusal;

    const times = connection.getRepository("LastSyncedTimes");
    times.upsert({ id: LAST_SYNC_ID, timestamp: lastSyncTimestamp });
    await times.save({ durability: "NORMAL" });
    for (const goOn of awaiting) {
      waiting.delete(goOn);
      goOn();
    }
    return { lastSyncTimestamp, syncedTables };
  });

import type { Connection } from "../../database";
import { SyncHttpClient, type TableRows } from "../../graphql/http/syncHttpClient";
import { recountLists } from "../../lists/engine/counts/recount";
import { SyncSubscriptionRegistry } from "../../graphql/client/SyncSubscriptionRegistry";
import { DeviceDeletedError, findRefusal } from "./answers";
import { commitRemoteTableUpdates, tablesComingDown } from "./commit";
import { inTurn } from "./exchange";
import { LAST_SYNC_ID, readLastSync } from "./lastSync";

export interface Received {
  /** Server time, in unix seconds. */
  readonly lastSyncTimestamp: number;
  readonly syncedTables: readonly string[];
}

/** From a table whose rows decide what a list adds up to, to its column with the list's id. */
const LIST_COLUMNS: Readonly<Record<string, string | undefined>> = {
  ItemResult: "listInstanceId",
  ListInstance: "id",
};
const COUNTED_TABLES = Object.keys(LIST_COLUMNS);

const listsOf = ({ table, keys, rows }: TableRows): readonly string[] => {
  const at = keys.indexOf(LIST_COLUMNS[table] ?? "");
  return at < 0 ? [] : rows.flatMap((row) => (typeof row[at] === "string" ? [row[at]] : []));
};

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

    // Some servers write the time as text.
    const lastSyncTimestamp = Number.parseInt(String(answer.proposedServerTimeStamp), 10) || lastSync;
    const received = answer.data ?? [];
    const syncedTables: string[] = [];
    try {
      for (const rows of received)
        if (await commitRemoteTableUpdates(connection, rows, lastSyncTimestamp))
          syncedTables.push(rows.table);
      const lists = received.flatMap(listsOf);
      if (lists.length > 0) await recountLists(lists);
    } finally {
      // Counting lists can change them and the items above them, whichever of the two came.
      const isCounted = syncedTables.some((table) => COUNTED_TABLES.includes(table));
      const changed = new Set([...syncedTables, ...(isCounted ? COUNTED_TABLES : [])]);
      if (changed.size > 0) await SyncSubscriptionRegistry.update([...changed]);
    }
    // With an error the server may have left something out.
    if (refusal) throw refusal;

    const times = connection.getRepository("LastSyncedTimes");
    times.upsert({ id: LAST_SYNC_ID, timestamp: lastSyncTimestamp });
    await times.save({ durability: "NORMAL" });
    return { lastSyncTimestamp, syncedTables };
  });

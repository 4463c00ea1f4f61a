import { dbManager } from "../../database";
import { emitNewDirtyRecord } from "../../database/localChanges";
import { SyncSubscriptionRegistry } from "../../graphql/client/SyncSubscriptionRegistry";
import type { TableRows } from "../../http/syncHttpClient";
import { followReceivedAnswers } from "../../listEngine/answers/followReceivedAnswers";
import { recountLists } from "../../listEngine/counts/recount";

/** From a table whose rows decide what a list adds up to, to its column with the list's id. */
const LIST_COLUMNS: Readonly<Record<string, string | undefined>> = {
  ItemResult: "listInstanceId",
  ListInstance: "id",
};

const listsOf = ({ table, keys, rows }: TableRows): readonly string[] => {
  const at = keys.indexOf(LIST_COLUMNS[table] ?? "");
  return at < 0 ? [] : rows.flatMap((row) => (typeof row[at] === "string" ? [row[at]] : []));
};

const readLatestMark = async (): Promise<number> => {
  const [mark] = await dbManager.runReadQuery("SELECT max(id) AS id FROM DirtyEvent");
  return Number(mark?.id ?? 0);
};

/** Two devices that answered one list at the same time: only now does one of them know what both answers add up to. */
const followAndCount = async (lists: readonly string[]): Promise<void> => {
  const latestMark = await readLatestMark();
  await followReceivedAnswers(lists);
  await recountLists(lists);
  if ((await readLatestMark()) > latestMark) emitNewDirtyRecord();
};

/**
 * Writes what the server sent, table after table, and brings up to date what follows from it: the counts of lists, and
 * the queries on screen. Gives the tables of which rows were written.
 */
export const commitReceivedTables = async (
  received: readonly TableRows[],
  commit: (rows: TableRows) => Promise<boolean>,
): Promise<readonly string[]> => {
  const syncedTables: string[] = [];
  try {
    for (const rows of received) if (await commit(rows)) syncedTables.push(rows.table);
    const lists = received.flatMap(listsOf);
    if (lists.length > 0) await followAndCount(lists);
  } finally {
    if (syncedTables.length > 0) await SyncSubscriptionRegistry.update(syncedTables);
  }
  return syncedTables;
};

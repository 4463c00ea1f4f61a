import { dbManager, followNow } from "../../database";
import { emitNewDirtyRecord } from "../../database/localChanges";
import { SyncSubscriptionRegistry } from "../../graphql/client/SyncSubscriptionRegistry";
import type { TableRows } from "../../http/syncHttpClient";
import { followReceivedAnswers } from "../../listEngine/answers/followReceivedAnswers";
import { recountLists } from "../../listEngine/counts/recount";

/** The tables whose rows change the counts of a list, with their column for the list's id. */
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

/** Works out formulas and counts again. When two devices have answered one list, each only now knows both answers. */
const followAndCount = async (lists: readonly string[]): Promise<void> => {
  const latestMark = await readLatestMark();
  await followReceivedAnswers(lists);
  await recountLists(lists);
  if ((await readLatestMark()) > latestMark) emitNewDirtyRecord();
};

/**
 * Writes the rows of a download table by table, and updates what depends on them: the counts of lists, the queries on
 * screen, and whoever else follows the tables. Gives the names of the written tables.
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
    if (syncedTables.length > 0) {
      await SyncSubscriptionRegistry.update(syncedTables);
      followNow();
    }
  }
  return syncedTables;
};

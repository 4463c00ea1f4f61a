import { dbManager, followNow } from "../../database";
import { emitNewDirtyRecord } from "../../database/localChanges";
import { SyncSubscriptionRegistry } from "../../graphql/client/SyncSubscriptionRegistry";
import type { TableRows } from "../../http/syncHttpClient";
import { followReceivedAnswers } from "../../listEngine/answers/followReceivedAnswers";
import { recountLists } from "../../listEngine/counts/recount";

/** The tables whose rows change what follows in a list, with their columns for ids of lists or of their items. */
const COLUMNS: Readonly<Record<string, readonly string[] | undefined>> = {
  ItemResult: ["listInstanceId"],
  ListInstance: ["id"],
  ItemResultHasItemFlag: ["itemResultId"],
  ItemResultSubListInstance: ["itemResultId", "listInstanceId"],
};

const namedIn = ({ table, keys, rows }: TableRows): readonly string[] => {
  const places = (COLUMNS[table] ?? []).map((column) => keys.indexOf(column));
  return places.flatMap((at) => rows.flatMap((row) => (typeof row[at] === "string" ? [row[at]] : [])));
};

/**
 * Selects the named lists, and all above them: whether somebody has begun a corrective action decides there whether it
 * stays. A link that was taken away leads there as well.
 */
const READ_LISTS = `WITH RECURSIVE named(id) AS (SELECT value FROM json_each(?)),
  up(id) AS (
    SELECT id FROM ListInstance WHERE id IN named
    UNION SELECT listInstanceId FROM ItemResult WHERE id IN named
    UNION SELECT item.listInstanceId FROM up JOIN ItemResultSubListInstance link ON link.listInstanceId = up.id
    JOIN ItemResult item ON item.id = link.itemResultId)
  SELECT id FROM up WHERE id IS NOT NULL`;

const readLists = async (received: readonly TableRows[]): Promise<readonly string[]> => {
  const named = new Set(received.flatMap(namedIn));
  if (named.size === 0) return [];
  return (await dbManager.runReadQuery(READ_LISTS, [JSON.stringify([...named])])).map(({ id }) => String(id));
};

const readLatestMark = async (): Promise<number> => {
  const [mark] = await dbManager.runReadQuery("SELECT max(id) AS id FROM DirtyEvent");
  return Number(mark?.id ?? 0);
};

/**
 * Works out again what follows from answers, and the counts. When two devices have answered one list, each only now knows
 * both answers.
 */
const followAndCount = async (lists: readonly string[]): Promise<void> => {
  const latestMark = await readLatestMark();
  await followReceivedAnswers(lists);
  await recountLists(lists);
  if ((await readLatestMark()) > latestMark) emitNewDirtyRecord();
};

/** Choices are written before their answer, since the application may end in between: see `itemResultValueHooks`. */
const isFirst = ({ table }: TableRows): boolean => table === "ItemResultValue";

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
    const inOrder = received.toSorted((one, other) => Number(isFirst(other)) - Number(isFirst(one)));
    for (const rows of inOrder) if (await commit(rows)) syncedTables.push(rows.table);
    const lists = await readLists(received);
    if (lists.length > 0) await followAndCount(lists);
  } finally {
    if (syncedTables.length > 0) {
      await SyncSubscriptionRegistry.update(syncedTables);
      followNow();
    }
  }
  return syncedTables;
};

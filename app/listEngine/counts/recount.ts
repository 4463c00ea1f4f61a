import { type Batch, type Connection, dbManager, markIfChangedSql, type SqlStatement } from "../../database";
import { COUNTED_SQL, currentSubListSql, isBlockedSql, STORED_COUNTS_SQL, WITH_FACTS } from "./itemFacts";
import { listsDownwards, listsUpwards } from "./listTree";

/** The counts and the score of a list's items. */
export interface ListCounts {
  readonly incomplete: number;
  readonly late: number;
  readonly onTime: number;
  readonly unswept: number;
  /** Hidden and read-only items. */
  readonly ignored: number;
  readonly blocked: number;
  /** Incomplete items that are required. */
  readonly pending: number;
  /** Null when no item has a score. */
  readonly score: number | null;
  readonly maxPossibleScore: number | null;
  readonly startTime: number | null;
  readonly completionTime: number | null;
  readonly updateTime: number | null;
}
export type CountsByList = Readonly<Record<string, ListCounts | undefined>>;

/** The change after which lists are counted again. */
export interface CountedChange {
  readonly personId: string | null;
  /** Unix seconds. */
  readonly time: number;
}

/**
 * SQL: what answers are worth may change later, so a submitted list keeps its score. Only the change that submits it,
 * which has the same time, still counts for that.
 */
const scoreSql = (column: "score" | "maxPossibleScore"): string =>
  `CASE WHEN ListInstance.completionTime IS NULL OR ListInstance.completionTime = ?2 THEN counted.${column}
    ELSE ListInstance.${column} END`;

/** Leaves a list without items on this device alone: it keeps the counts that came with it. */
const COUNT_LIST = `${WITH_FACTS}, counted AS (${COUNTED_SQL})
  UPDATE ListInstance SET incompleteCount = counted.incomplete, lateCount = counted.late, onTimeCount = counted.onTime,
    unsweptCount = counted.unswept, score = ${scoreSql("score")}, maxPossibleScore = ${scoreSql("maxPossibleScore")},
    startTime = coalesce(ListInstance.startTime, ?2), updateTime = coalesce(?2, ListInstance.updateTime)
  FROM counted
  WHERE ListInstance.id = ?1 AND counted.items > 0
    AND (ListInstance.incompleteCount, ListInstance.lateCount, ListInstance.onTimeCount, ListInstance.unsweptCount,
      ListInstance.score, ListInstance.maxPossibleScore, ListInstance.startTime)
    IS NOT (counted.incomplete, counted.late, counted.onTime, counted.unswept,
      ${scoreSql("score")}, ${scoreSql("maxPossibleScore")}, coalesce(ListInstance.startTime, ?2))`;

const MARK_LIST_IF_CHANGED = markIfChangedSql("ListInstance", "SELECT ?1");

const ITEM_ABOVE = `SELECT itemResultId FROM ItemResultSubListInstance
  WHERE listInstanceId = ?1 AND ruleActionId IS NULL AND active = 1`;

/**
 * Completes or reopens the item above a sub-list: it is complete when its list has nothing open. When no change of this
 * device has led here, the time and person come from the latest answer below, so that all devices write the same. A
 * list that can only be read was complete from the start. An item marked as not applicable stays so until an item below
 * is opened again.
 */
const COMPLETE_OR_REOPEN_ITEM_ABOVE = `WITH below AS (
    SELECT list.incompleteCount = 0 AS isAnswered, list.completionTime IS NOT NULL AS isSubmitted,
      EXISTS (SELECT 1 FROM ItemResult item WHERE item.listInstanceId = list.id AND item.active = 1
        AND coalesce(item.isDisplayed, 1) <> 0 AND ${isBlockedSql("item")}) AS isBlocked,
      coalesce(?2, latest.completionTime,
        (SELECT list.createTime FROM ItemResult WHERE listInstanceId = list.id AND active = 1 LIMIT 1)) AS time,
      CASE WHEN ?2 IS NULL THEN latest.personId ELSE ?3 END AS personId
    FROM ListInstance list LEFT JOIN (SELECT completionTime, personId FROM ItemResult
      WHERE listInstanceId = ?1 AND active = 1 AND completionTime IS NOT NULL
      ORDER BY completionTime DESC, id LIMIT 1) latest ON 1
    WHERE list.id = ?1)
  UPDATE ItemResult SET
    completionTime = CASE WHEN ItemResult.completionTime IS NULL THEN below.time END,
    personId = CASE WHEN ItemResult.completionTime IS NULL THEN below.personId END,
    resultId = CASE WHEN ItemResult.completionTime IS NULL THEN ?1 END,
    systemRecorded = ItemResult.completionTime IS NULL AND ?2 IS NULL AND below.personId IS NULL,
    isMarkedNA = 0, swept = 0
  FROM below
  WHERE ItemResult.id IN (${ITEM_ABOVE}) AND ${currentSubListSql("ItemResult")} = ?1
    AND CASE WHEN ItemResult.completionTime IS NULL THEN below.isAnswered AND NOT below.isBlocked AND below.time IS NOT NULL
      WHEN ItemResult.isMarkedNA = 1 THEN NOT below.isAnswered AND NOT below.isSubmitted
      ELSE NOT below.isAnswered OR below.isBlocked END`;

const MARK_ITEM_IF_CHANGED = markIfChangedSql("ItemResult", ITEM_ABOVE);

/**
 * Counts one list from its items, and writes and marks only differences. One statement reads the items and stores their
 * counts, so that nothing changes in between.
 */
export const countItemsOfList = (listId: string, change: CountedChange | null): Batch => [
  [COUNT_LIST, [listId, change?.time ?? null]],
  [MARK_LIST_IF_CHANGED, [listId]],
];

/** Counts one list, and completes or reopens the sub-list item above it. */
const countList = (listId: string, change: CountedChange | null): Batch => [
  ...countItemsOfList(listId, change),
  [COMPLETE_OR_REOPEN_ITEM_ABOVE, [listId, change?.time ?? null, change?.personId ?? null]],
  [MARK_ITEM_IF_CHANGED, [listId]],
];

/** `listIds` have the order of `listsUpwards`: each list after those below it. */
export const countLists = (listIds: readonly string[], change: CountedChange | null): Batch =>
  listIds.flatMap((id) => countList(id, change));

const READ_COUNTS = `${WITH_FACTS} SELECT counted.*, list.startTime, list.completionTime, list.updateTime
  FROM ListInstance list, (${COUNTED_SQL}) counted WHERE list.id = ?1`;

const idsOf = (rows: readonly { readonly [column: string]: unknown }[]): string[] =>
  rows.map(({ id }) => String(id));

/** Writes a change and the new counts of its lists in one transaction. Gives the counts of `wanted` after that. */
export async function saveAndCount(
  connection: Connection,
  statements: Batch,
  listIds: readonly string[],
  change: CountedChange | null,
  wanted: readonly string[] = listIds,
): Promise<CountsByList> {
  const reads = wanted.map((id): SqlStatement => [STORED_COUNTS_SQL, [id]]);
  const batch = [...statements, ...countLists(listIds, change), ...reads];
  const results = await connection.executeSql(batch, { verbose: true });
  const counts = results.slice(results.length - wanted.length).map(({ rows }) => rows[0]);
  return Object.fromEntries(wanted.map((id, at) => [id, counts[at] as unknown as ListCounts]));
}

/** Counts the items anew, without reading the stored counts. */
export async function getCountsSQL(listInstanceId: string): Promise<ListCounts | null> {
  const [row] = await dbManager.runReadQuery<ListCounts>(READ_COUNTS, [listInstanceId]);
  return row ?? null;
}

/** The list itself first, then the lists above it, nearest first. */
export const getAncestorListInstanceIds = async (listInstanceId: string): Promise<readonly string[]> =>
  idsOf(await dbManager.runReadQuery([listsUpwards("SELECT ? AS id", [listInstanceId])]));

/** The lists below this one, each after those below itself, on demand with those that an answer has taken back. */
export const getDescendantListInstanceIds = async (
  listInstanceId: string,
  { withWithdrawn = false } = {},
): Promise<readonly string[]> =>
  idsOf(
    await dbManager.runReadQuery([
      listsDownwards(
        "SELECT id FROM ItemResult WHERE listInstanceId = ?",
        [listInstanceId],
        withWithdrawn ? "1" : undefined,
      ),
    ]),
  );

/** Counts a list and every list above it after a change of one of its items. */
export async function rollUpListData(
  listInstanceId: string,
  personId: string | null,
  updateTime: number,
): Promise<CountsByList> {
  const lists = await getAncestorListInstanceIds(listInstanceId);
  return saveAndCount(dbManager.connections.write, [], lists, { personId, time: updateTime });
}

/** Counts all lists below this one, then the list itself. */
export async function updateScoresForTree(
  listInstanceId: string | null | undefined,
): Promise<Pick<ListCounts, "score" | "maxPossibleScore"> | null> {
  if (!listInstanceId) return null;
  const lists = [...(await getDescendantListInstanceIds(listInstanceId)), listInstanceId];
  await dbManager.runWriteQuery(countLists(lists, null));
  const counts = await getCountsSQL(listInstanceId);
  return counts && { score: counts.score, maxPossibleScore: counts.maxPossibleScore };
}

/** Counting pauses after this many lists, so that answers given meanwhile don't wait long. */
const LISTS_IN_ONE_STEP = 100;

async function recountFrom(seeds: string, params: SqlStatement[1]): Promise<void> {
  const lists = idsOf(await dbManager.runReadQuery([listsUpwards(seeds, params)]));
  for (let at = 0; at < lists.length; at += LISTS_IN_ONE_STEP)
    await dbManager.connections.write.executeSql(countLists(lists.slice(at, at + LISTS_IN_ONE_STEP), null), {
      durability: "NORMAL",
    });
}

/**
 * Counts these lists, and the lists above them, from their items. Called with the lists of all `ItemResult` and
 * `ListInstance` rows that came from the server, once all tables of that download are written and before its time is
 * noted: a download that is cut off in between then comes again. Two devices that answered different items of one
 * list agree afterwards.
 */
export const recountLists = (listInstanceIds: readonly string[]): Promise<void> =>
  recountFrom("SELECT value AS id FROM json_each(?)", [JSON.stringify([...new Set(listInstanceIds)])]);

/** Counts every open list, for a start after a run that was interrupted. */
export const recountOpenLists = (): Promise<void> =>
  recountFrom("SELECT id FROM ListInstance WHERE active = 1 AND completionTime IS NULL", []);

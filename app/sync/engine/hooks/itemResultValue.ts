import { readLastSync } from "../lastSync";
import type { SyncHooks } from "./types";

export const ANSWERS = ["ItemResult", "WorkOrderInstanceProperty"];

const READ_UNSENT = `SELECT itemId FROM DirtyEvent
  WHERE tableName IN ('${ANSWERS.join("', '")}') AND itemId IN (SELECT value FROM json_each(?))`;

/**
 * Choices have the `updateTime` of their answer. Without comparing it, a device would claim to know an answer that it
 * lacks. So it would with choices that are gone: they keep that time when another answer replaces theirs.
 */
const bringUpToDate = (table: string): string => `UPDATE ${table} SET syncedTime = sent.syncedTime
  FROM (SELECT ? AS syncedTime, value ->> 0 AS id, value ->> 1 AS updateTime FROM json_each(?)) AS sent
  WHERE ${table}.id = sent.id AND ${table}.updateTime = sent.updateTime AND ${table}.syncedTime < sent.syncedTime`;

/**
 * What device and server expect of each other with an answer's choices and photos, which stand in rows of their own and
 * may come in messages of their own:
 *
 * - Each answer gets new rows for what was chosen. In an open list, the photos of several people all stay.
 * - The version (`syncedTime`) that a device names with an answer tells the server what it had beside it: all that stood
 *   there then. So a device writes received choices before their answer, and an answer that came before them takes over
 *   their version.
 * - While a device still has to send an answer, it leaves out what others have chosen, or it would show both as one. The
 *   server sends these rows again once it has that answer. Until they have come, it takes nothing for that item from
 *   the live line: see `newerThanSent`.
 */
export const itemResultValueHooks: SyncHooks = {
  async beforeUpsert(rows, connection, isWholeTable) {
    // There they come only once.
    if (isWholeTable) return rows;
    const items = JSON.stringify(rows.map(({ itemResultId }) => itemResultId));
    const unsent = new Set((await connection.runQuery(READ_UNSENT, [items])).map(({ itemId }) => itemId));
    return rows.filter(({ itemResultId = null }) => !unsent.has(itemResultId));
  },
  async onSyncDownCompleted(rows, connection, syncedTime) {
    // In the first download all rows have one version.
    if ((await readLastSync(connection)) === 0) return;
    const chosen = rows.filter(({ active }) => active === 1);
    const answers = JSON.stringify(chosen.map(({ itemResultId, updateTime }) => [itemResultId, updateTime]));
    await connection.executeSql(
      ANSWERS.map((table) => [bringUpToDate(table), [syncedTime, answers]]),
      { durability: "NORMAL" },
    );
  },
};

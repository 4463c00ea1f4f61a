import type { SyncHooks } from "./types";

const READ_UNSENT = `SELECT itemId FROM DirtyEvent
  WHERE tableName IN ('ItemResult', 'WorkOrderInstanceProperty') AND itemId IN (SELECT value FROM json_each(?))`;

/**
 * Keeps what others have chosen away from an answer that this device still has to send, or it would show both as one. The
 * server sends these rows again once it has that answer.
 */
export const itemResultValueHooks: SyncHooks = {
  async beforeUpsert(rows, connection, isWholeTable) {
    // There they come only once.
    if (isWholeTable) return rows;
    const items = JSON.stringify(rows.map(({ itemResultId }) => itemResultId));
    const unsent = new Set((await connection.runQuery(READ_UNSENT, [items])).map(({ itemId }) => itemId));
    return rows.filter(({ itemResultId = null }) => !unsent.has(itemResultId));
  },
};

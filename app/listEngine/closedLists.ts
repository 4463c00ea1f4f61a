import type { Connection, SqlRow } from "../database";
import { ERRORS } from "./constants";
import { isGoneSql } from "./isGoneSql";

const readStateIn = (lists: string, items: string, refusal: string): string =>
  `SELECT ${isGoneSql("list")} AS isGone, list.completionTime IS NOT NULL AS isSubmitted, '${refusal}' AS refusal
    FROM ${lists} list WHERE list.id IN (?1, (SELECT listInstanceId FROM ${items} WHERE id = ?1))`;

/** Reads the state of the list or work order with this id, or of the one that contains the item with this id. */
const READ_STATE = `${readStateIn("ListInstance", "ItemResult", ERRORS.LIST_GONE)}
  UNION ALL ${readStateIn("WorkOrderInstance", "WorkOrderInstanceProperty", ERRORS.WORK_ORDER_GONE)}`;

const readState = async (connection: Connection, id: string): Promise<SqlRow | undefined> =>
  (await connection.runQuery(READ_STATE, [id]))[0];

/** Whether a list or work order takes no more answers. */
export async function checkIsClosed(connection: Connection, listOrItemId: string): Promise<boolean> {
  const state = await readState(connection, listOrItemId);
  return Boolean(state?.isGone || state?.isSubmitted);
}

/** Refuses changes of a list that was deleted or started over since it was drawn. */
export async function refuseGoneList(connection: Connection, listOrItemId: string): Promise<void> {
  const state = await readState(connection, listOrItemId);
  if (state?.isGone) throw new Error(String(state.refusal));
}

/** Refuses changes of a submitted list, which a screen may still show as open. */
export async function refuseSubmittedList(connection: Connection, listId: string): Promise<void> {
  if ((await readState(connection, listId))?.isSubmitted) throw new Error(ERRORS.LIST_SUBMITTED);
}

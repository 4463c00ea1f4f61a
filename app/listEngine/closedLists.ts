import type { Connection, SqlRow } from "../database";
import { ERRORS } from "./constants";
import { isGoneSql } from "./counts/listTree";

/** Of the list with that id, or the one in which the item with that id stands. */
const READ_STATE = `SELECT ${isGoneSql("list")} AS isGone, list.completionTime IS NOT NULL AS isSubmitted
  FROM ListInstance list WHERE list.id IN (?1, (SELECT listInstanceId FROM ItemResult WHERE id = ?1))`;

const readState = async (connection: Connection, id: string): Promise<SqlRow | undefined> =>
  (await connection.runQuery(READ_STATE, [id]))[0];

/** Somebody may have deleted the list, or started it over, since it came on screen. */
export async function refuseGoneList(connection: Connection, listOrItemId: string): Promise<void> {
  if ((await readState(connection, listOrItemId))?.isGone) throw new Error(ERRORS.LIST_GONE);
}

/** A submitted list stays as it was submitted, whatever was open on a screen then. */
export async function refuseSubmittedList(connection: Connection, listId: string): Promise<void> {
  if ((await readState(connection, listId))?.isSubmitted) throw new Error(ERRORS.LIST_SUBMITTED);
}

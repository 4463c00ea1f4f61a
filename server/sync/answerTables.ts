import type { Row, SyncedTable } from "../data/tables";
import type { Intake, ReceivedRows } from "./intake";

/** Tables that hold answers, each with the table of the lists that they belong to. */
export const LISTS: Readonly<Record<string, string>> = {
  ItemResult: "ListInstance",
  WorkOrderInstanceProperty: "WorkOrderInstance",
  AssetInstanceProperty: "AssetInstance",
};

export const isAnswer = ({ name }: SyncedTable): boolean => name in LISTS;

/** When the list of an answer was submitted, or its work order closed. Undefined for an open one. */
export function readSubmitTime(
  { database }: Intake,
  { name }: SyncedTable,
  { listInstanceId = null }: Row,
): number | undefined {
  const [list] = database.query(`SELECT completionTime FROM ${LISTS[name]} WHERE id = ?`, listInstanceId);
  return list?.completionTime == null ? undefined : Number(list.completionTime);
}

/** The items of which a device has sent the answer, or something beside it: all their ids as one JSON text. */
export const nameItems = (updates: readonly ReceivedRows[]): string => {
  const ids = updates.flatMap(({ table, rows }) =>
    rows.flatMap((row) => (isAnswer(table) ? row.id : row.itemResultId) ?? []),
  );
  return JSON.stringify([...new Set(ids)]);
};

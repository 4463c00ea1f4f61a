import { DateCodeOnHand, ItemAssignment, ItemTemplateSavedValue } from "../../app/database/entities";
import { type Row, type SyncedTable, tableOf } from "../data/tables";
import { findChanges } from "./answerColumns";

/**
 * Tables whose rows say how something stands, under an id that follows from what they are about. Devices write the same
 * row without hearing of each other.
 */
const STANDING = [ItemTemplateSavedValue, ItemAssignment, DateCodeOnHand].map(tableOf);

/**
 * Such a row stands as a whole, and of two the later one by its own time, also when it arrives first. `changes` are the
 * columns that the device has changed. Of the same second, the later arrival stands.
 */
export function mergeLatest(
  table: SyncedTable,
  { row, current }: { readonly row: Row; readonly current: Row },
  changes: Row,
): Row {
  if (!STANDING.includes(table)) return changes;
  const isReplaced = Number(row.updateTime ?? 0) < Number(current.updateTime ?? 0);
  if (isReplaced || Object.keys(changes).length === 0) return {};
  return findChanges(current, row);
}

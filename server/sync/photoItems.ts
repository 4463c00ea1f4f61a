import { ItemType } from "../../app/database/entities";
import { type Row, type SyncedTable, tableOf } from "../data/tables";
import { ANSWER, hasValue, isAnswered, only } from "./answerColumns";
import { LISTS, nameItems } from "./answerTables";
import type { Intake, ReceivedRows } from "./intake";

const OPEN: Row = { completionTime: null, personId: null, systemRecorded: 0, swept: 0 };

/**
 * Selects the photo items of open lists that are done though all their photos are gone, or have a photo and are open. An
 * answer that has never had one still waits for it.
 */
const selectWrongPhotoItems = (table: string, list: string) => {
  const photo = "SELECT 1 FROM ItemResultValue photo WHERE photo.itemResultId = item.id";
  return `SELECT item.* FROM ${table} item JOIN ItemTemplate template
      ON template.id = item.itemTemplateId AND template.type = ${ItemType.Photo}
    JOIN ${list} list ON list.id = item.listInstanceId AND list.completionTime IS NULL
    WHERE item.id IN (SELECT value FROM json_each(?)) AND EXISTS (${photo})
      AND (item.completionTime IS NULL) = EXISTS (${photo} AND photo.active = 1)`;
};

function settlePhotoItem(intake: Intake, table: SyncedTable, item: Row): void {
  // It is not applicable, or has its photo in its own row, as older ones do.
  if (hasValue(item)) return;
  // What the device has sent may only have waited for its photo, or for the last photo to go.
  const sent = intake.recall(table.name, String(item.id))?.row;
  const isDone = item.completionTime !== null;
  if (sent && isAnswered(sent) !== isDone) intake.update(table, item, only(sent, ANSWER));
  else if (isDone) intake.update(table, item, OPEN);
}

/**
 * Keeps photo items done for exactly as long as they have a photo. People may take away different ones of two photos, or all
 * that they know of, and a photo may arrive later than the answer to which it belongs.
 */
export function settlePhotoItems(intake: Intake, updates: readonly ReceivedRows[]): void {
  const items = nameItems(updates);
  for (const [name, list] of Object.entries(LISTS))
    for (const item of intake.database.query(selectWrongPhotoItems(name, list), items))
      settlePhotoItem(intake, tableOf({ tableName: name }), item);
}

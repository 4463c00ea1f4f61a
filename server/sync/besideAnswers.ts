import { File, ItemType } from "../../app/database/entities";
import { CHANGE_TIME, type Row, type SyncedTable, tableOf } from "../data/tables";
import { differs, findChanges, GIVEN } from "./answerColumns";
import { readTemplate } from "./answerOrigin";
import type { AnswerVersions, Intake } from "./intake";

// An answer's choices and photos, the device that measured it, and its flags stand in rows of their own. For choices and
// photos, `itemResultValueHooks` of the application says what devices and server expect of each other.

const VALUES = "ItemResultValue";
export const FLAGS = "ItemResultHasItemFlag";
const TABLES = [VALUES, "ItemResultHasPeripheral", FLAGS];

export interface RowBeside {
  readonly table: SyncedTable;
  readonly row: Row;
}

export const isPhotoItem = (intake: Intake, item: Row): boolean =>
  readTemplate(intake, item).type === ItemType.Photo;

/** Whether the row is a photo that was added to an answer of another kind. It stays, whatever becomes of the answer. */
function isAddedPhoto(intake: Intake, { table, row }: RowBeside, item: Row): boolean {
  if (table.name !== VALUES) return false;
  const { type, allowGalleryImage } = readTemplate(intake, item);
  if (type === ItemType.Photo || !allowGalleryImage) return false;
  return (
    intake.database.query(`SELECT 1 FROM ${File.tableName} WHERE id = ?`, row.resultId ?? null).length > 0
  );
}

/** Whether the row shares the fate of the item's answer. */
export const belongsToAnswer = (intake: Intake, beside: RowBeside, item: Row): boolean =>
  TABLES.includes(beside.table.name) && !isAddedPhoto(intake, beside, item);

export const readBeside = (intake: Intake, itemId: string, item: Row): readonly RowBeside[] =>
  TABLES.flatMap((tableName) =>
    intake.database
      .query(`SELECT * FROM ${tableName} WHERE itemResultId = ?`, itemId)
      .map((row) => ({ table: tableOf({ tableName }), row })),
  ).filter((beside) => belongsToAnswer(intake, beside, item));

/** Whether the row is one of several choices, or a photo. */
export const isChosen = ({ table, row }: RowBeside): boolean => table.name === VALUES && row.active === 1;

/**
 * The time up to which a device may have heard of the rows beside an answer that it has changed. Choices are known with
 * the version of their answer. Photos come and go while it keeps its version. For example, the answer has version 10,
 * somebody adds a photo at 20 and somebody else answers anew at 30: a device that names version 10 may have the photo, so
 * the result is 29.
 */
function findKnownTime(
  intake: Intake,
  { table, itemId, current, before = {}, startedFrom }: AnswerVersions,
): number {
  if (!isPhotoItem(intake, current)) return startedFrom;
  const versions = intake.database.query(
    `SELECT time, replacedTime, row FROM RowHistory WHERE tableName = ? AND itemId = ? AND replacedTime > ?
      ORDER BY time, rowid`,
    table.name,
    itemId,
    startedFrom,
  );
  const isKnown = ({ row }: Row) => !differs(GIVEN, JSON.parse(String(row)) as Row, before);
  const first = versions.findIndex(isKnown);
  if (first < 0) return startedFrom;
  // The same answer may have been given again later.
  const next = versions.find((version, at) => at > first && !isKnown(version));
  return Number(next?.time ?? versions.at(-1)?.replacedTime) - 1;
}

/** The rows beside an answer, each with the one that the device has there: what it had received, or has sent since. */
export function compareBeside(
  intake: Intake,
  versions: AnswerVersions,
): readonly (RowBeside & { readonly own: Row | undefined })[] {
  const time = findKnownTime(intake, versions);
  return readBeside(intake, versions.itemId, versions.current).map(({ table, row }) => {
    const received = intake.database.versionAt(table, row, time);
    const sent = intake.recall(table.name, table.entity.getDirtyItemId(row));
    if (!sent || !received) return { table, row, own: sent?.row ?? received };
    // Devices leave equal rows alone, so what they start from may have an older version. A choice that the device has made
    // itself has none until it comes back: the device started from the choice as it was made.
    const isOwn = table.name === VALUES && sent.startedFrom === 0;
    const before = isOwn
      ? { ...received, active: 1 }
      : intake.database.versionAt(table, row, sent.startedFrom);
    const isReceivedLater =
      Number(received[CHANGE_TIME]) > sent.startedFrom &&
      !(before && Object.keys(findChanges(before, received)).length === 0);
    return { table, row, own: isReceivedLater ? received : sent.row };
  });
}

/** Whether the device lacks some of the choices, though it has the answer: they may reach it in a message of their own. */
export const lacksChoices = (intake: Intake, versions: AnswerVersions): boolean =>
  !isPhotoItem(intake, versions.current) &&
  compareBeside(intake, versions).some((beside) => isChosen(beside) && beside.own?.active !== 1);

/**
 * Sends the choices and photos again that have come to an item since the device had it: the device has left them out while
 * its own answer was on the way. The result says whether there are some.
 */
export function resendChoices(intake: Intake, itemId: string, startedFrom: number): boolean {
  const table = tableOf({ tableName: VALUES });
  const rows = intake.database.query(
    `SELECT * FROM ${VALUES} WHERE itemResultId = ? AND ${CHANGE_TIME} > ?`,
    itemId,
    // A live line may have brought the answer alone.
    Math.min(startedFrom, intake.lastSync),
  );
  for (const row of rows) intake.update(table, row, {});
  return rows.length > 0;
}

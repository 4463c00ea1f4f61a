import { idOf } from "../../app/core/uuid";
import { File, ItemAudit, ItemTemplate, ItemType } from "../../app/database/entities";
import { randomId } from "../connection/secrets";
import { CHANGE_TIME, type Row, type SyncedTable, tableOf, type Value } from "../data/tables";
import { differs, GIVEN, hasValue, isAnswered, only, same, VALUE } from "./answerColumns";
import type { Intake, SentRow } from "./intake";

// Answers that give way to others, or come too late, stand in the history of their items.

const VALUES = "ItemResultValue";
/** Tables with rows beside an answer, each with the table that keeps them in the item's history. */
const BESIDE: Readonly<Record<string, string | undefined>> = {
  [VALUES]: "ItemAuditValue",
  ItemResultHasPeripheral: "ItemAuditHasPeripheral",
  ItemResultHasItemFlag: undefined,
};

/** A note that the server keeps for a device whose answer came too late. */
const LATE_ANSWER = "LateAnswer";

export interface Versions {
  readonly table: SyncedTable;
  readonly itemId: string;
  /** The row as it stands on the server. */
  readonly current: Row;
  /** The row as the device had it before its change. */
  readonly before: Row | undefined;
}

/** What another version of a row has otherwise. */
const findChanges = (row: Row, other: Row): Row =>
  Object.fromEntries(
    Object.entries(other).filter(
      ([name, value]) => name in row && name !== CHANGE_TIME && !same(value, row[name]),
    ),
  );

const readTemplate = ({ database }: Intake, { itemTemplateId = null }: Row): Row =>
  database.query(`SELECT * FROM ${ItemTemplate.tableName} WHERE id = ?`, itemTemplateId)[0] ?? {};

/** Whether the answer follows from other answers or was filled in by the system, so that nobody would miss it. */
export const isDerived = (intake: Intake, answer: Row): boolean => {
  const { type, itemTemplateAutoCompleteConditionId } = readTemplate(intake, answer);
  return (
    Boolean(answer.systemRecorded) ||
    type === ItemType.SubList ||
    type === ItemType.Formula ||
    itemTemplateAutoCompleteConditionId != null
  );
};

/** Whether the row is a photo that was added to an answer of another kind. It stays, whatever becomes of the answer. */
function isPhotoBeside(intake: Intake, { name }: SyncedTable, { resultId = null }: Row, item: Row): boolean {
  if (name !== VALUES) return false;
  const { type, allowGalleryImage } = readTemplate(intake, item);
  if (type === ItemType.Photo || !allowGalleryImage) return false;
  return intake.database.query(`SELECT 1 FROM ${File.tableName} WHERE id = ?`, resultId).length > 0;
}

/**
 * Rows beside an answer share its fate. If the answer came too late, they go into the history, the device gets its
 * change back, and the result is true.
 */
export function setAsideWithAnswer(
  intake: Intake,
  table: SyncedTable,
  row: Row,
  current: Row | undefined,
): boolean {
  const late = table.name in BESIDE && intake.recall(LATE_ANSWER, String(row.itemResultId));
  if (!late || isPhotoBeside(intake, table, row, late.row)) return false;
  if (late.row.auditId) copyToHistory(intake, table, row, late.row.auditId);
  if (current) intake.update(table, current, {});
  else intake.insert(table, { ...row, active: 0 });
  return true;
}

/** Sets aside an answer that came too late. Its person is told. */
export function setAside(intake: Intake, versions: Versions, { row, startedFrom }: SentRow): void {
  const { table, itemId, current } = versions;
  const known = intake.recall(LATE_ANSWER, itemId)?.row;
  const isKnown = known !== undefined && !differs(GIVEN, row, known);
  const isMissed = isMissing(intake, row, current);
  const auditId = isKnown ? known.auditId : isMissed ? addToHistory(intake, row) : null;
  intake.remember(LATE_ANSWER, itemId, {
    row: { ...only(row, [...GIVEN, "itemTemplateId"]), auditId: auditId ?? null },
    startedFrom: 0,
  });
  if (!isMissed) return;
  intake.noteUntold({ table, itemId, answer: row });
  if (isKnown || auditId == null) return;
  // The device sends only what it has changed beside its answer.
  const knownTime = findKnownTime(intake, versions, startedFrom);
  for (const { beside, other } of readBeside(intake, itemId, current)) {
    const own = findOnDevice(intake, beside, other, knownTime);
    if (own) copyToHistory(intake, beside, own, auditId);
  }
}

/** To be called when a later answer of the device is taken: what stands beside that one counts again. */
export const forgetLateAnswer = (intake: Intake, itemId: string): void => intake.forget(LATE_ANSWER, itemId);

/**
 * The latest time of which the device may know. Its own time of an answer can be older: it doesn't change when the same
 * answer comes again.
 */
function findKnownTime(
  { database }: Intake,
  { table, itemId, before = {} }: Versions,
  startedFrom: number,
): number {
  const replaced = database.query(
    `SELECT replacedTime, row FROM RowHistory WHERE tableName = ? AND itemId = ? AND replacedTime > ?
      ORDER BY time DESC, rowid DESC`,
    table.name,
    itemId,
    startedFrom,
  );
  const same = replaced.find(({ row }) => !differs(GIVEN, JSON.parse(String(row)) as Row, before));
  return same ? Number(same.replacedTime) - 1 : startedFrom;
}

/** A row beside an answer as the device has it: in the version of that time, or as it has sent it since. */
function findOnDevice(intake: Intake, table: SyncedTable, row: Row, time: number): Row | undefined {
  const received = intake.database.versionAt(table, row, time);
  const sent = intake.recall(table.name, table.entity.getDirtyItemId(row));
  return sent && sent.startedFrom >= Number(received?.[CHANGE_TIME] ?? 0) ? sent.row : received;
}

interface BesideRow {
  readonly beside: SyncedTable;
  readonly other: Row;
}

/** The rows that belong to the answer of an item. */
const readBeside = (intake: Intake, itemId: string, item: Row): readonly BesideRow[] =>
  Object.keys(BESIDE).flatMap((name) => {
    const beside = tableOf({ tableName: name });
    return intake.database
      .query(`SELECT * FROM ${name} WHERE itemResultId = ?`, itemId)
      .filter((other) => !isPhotoBeside(intake, beside, other, item))
      .map((other) => ({ beside, other }));
  });

const isChosen = ({ beside, other }: BesideRow): boolean => beside.name === VALUES && other.active === 1;

const nameChoices = (rows: readonly BesideRow[]): string =>
  rows
    .filter(isChosen)
    .map(({ other }) => String(other.resultId))
    .toSorted()
    .join();

const isPhotoItem = (intake: Intake, item: Row): boolean =>
  readTemplate(intake, item).type === ItemType.Photo;

/** Whether somebody takes away the photos of an item while another one has come, so that it stays answered. */
export function hasOtherPhotos(intake: Intake, versions: Versions, { row, startedFrom }: SentRow): boolean {
  const { itemId, current } = versions;
  if (isAnswered(row) || !isAnswered(current) || !isPhotoItem(intake, current)) return false;
  const knownTime = findKnownTime(intake, versions, startedFrom);
  return readBeside(intake, itemId, current).some(
    (photo) => isChosen(photo) && findOnDevice(intake, photo.beside, photo.other, knownTime)?.active !== 1,
  );
}

/**
 * Sets aside another device's answer, which this one did not know of. What stands beside it becomes what this device has
 * there, and its changes to that follow. Photos that several people have taken for one item all stay, until one of them
 * submits it.
 */
export function replaceAnother(
  intake: Intake,
  versions: Versions,
  { row, startedFrom }: SentRow,
  isSubmission: boolean,
): void {
  const { table, itemId, current } = versions;
  if (!isSubmission && !differs(VALUE, current, row) && isPhotoItem(intake, current)) return;
  const knownTime = findKnownTime(intake, versions, startedFrom);
  const replaced = readBeside(intake, itemId, current);
  for (const { beside, other } of replaced) {
    const own = findOnDevice(intake, beside, other, knownTime) ?? { active: 0 };
    const changes = findChanges(other, own);
    if (Object.keys(changes).length > 0) intake.update(beside, other, changes);
  }
  if (!isAnswered(current) || isDerived(intake, current)) return;
  // The choices of the new answer come after it. With them both may turn out to be the same.
  intake.atEnd(() => {
    const chosen = nameChoices(readBeside(intake, itemId, current));
    if (!differs(VALUE, current, row) && chosen === nameChoices(replaced)) return;
    const auditId = addToHistory(intake, current);
    for (const { beside, other } of replaced) copyToHistory(intake, beside, other, auditId);
    // In an open list everybody sees what stands, and can correct it.
    const deviceId = isSubmission ? findSender(intake, versions) : undefined;
    if (deviceId !== undefined) intake.noteUntold({ table, itemId, answer: current }, { deviceId });
  });
}

/** The device from which an answer has come. */
export function findSender(
  intake: Intake,
  { table, itemId, current }: Omit<Versions, "before">,
): string | undefined {
  const senders = intake.database.query(
    "SELECT deviceId, row FROM ReceivedRow WHERE itemId = ? AND tableName = ? ORDER BY startedFrom",
    itemId,
    table.name,
  );
  const sender = senders.find((sent) => !differs(GIVEN, JSON.parse(String(sent.row)) as Row, current));
  return sender && String(sender.deviceId);
}

/** Whether somebody would miss an answer that came too late for the standing one. */
function isMissing(intake: Intake, answer: Row, standing: Row): boolean {
  if (!isAnswered(answer) || isDerived(intake, answer)) return false;
  // Several choices stand in rows of their own. Then the answer itself has no value to compare, and may differ.
  return !hasValue(answer) || differs(VALUE, answer, standing);
}

/** The entry names no auditing person and has no comment, since nobody has changed the answer. */
function addToHistory(intake: Intake, answer: Row): string {
  const id = randomId();
  const times = { createTime: intake.time, updateTime: intake.time };
  intake.insert(tableOf(ItemAudit), { ...answer, ...times, id, active: 1 });
  return id;
}

function copyToHistory(intake: Intake, { name }: SyncedTable, row: Row, itemAuditId: Value): void {
  const history = BESIDE[name];
  if (history === undefined) return;
  const table = tableOf({ tableName: history });
  // One choice can belong to several earlier answers.
  const copy = { ...row, id: idOf(String(row.id), String(itemAuditId)), itemAuditId };
  const stored = intake.database.find(table, copy);
  const changes = stored && findChanges(stored, copy);
  if (!stored && row.active !== 0) intake.insert(table, copy);
  else if (stored && changes && Object.keys(changes).length > 0) intake.update(table, stored, changes);
}

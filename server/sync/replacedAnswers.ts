import { readRecord, writeRecord } from "../data/records";
import { type Row, type SyncedTable, tableOf } from "../data/tables";
import { differs, findChanges, GIVEN, isAnswered, VALUE } from "./answerColumns";
import { findSender, isDerived } from "./answerOrigin";
import { LISTS } from "./answerTables";
import {
  belongsToAnswer,
  compareBeside,
  FLAGS,
  isChosen,
  isPhotoItem,
  readBeside,
  type RowBeside,
} from "./besideAnswers";
import { removeFromHistory } from "./earlierAnswers";
import type { AnswerVersions, Intake } from "./intake";
import { isFlagOfOthers } from "./submissions";

// When two people answer an item without having heard of each other, one of the answers stands. The server notes the other
// one, to have it in the item's history as soon as the item doesn't say the same: see `settleAnswers.ts`.

export const NOTES = "ReplacedAnswers";

/** A row beside an answer, as it can be stored. */
interface StoredBeside {
  readonly tableName: string;
  readonly row: Row;
}

export interface ReplacedAnswer {
  readonly answer: Row;
  /** Its choices or photos, and what has measured it. */
  readonly beside: readonly StoredBeside[];
  /** The device that has sent it, as long as more rows beside the answer may come from there. */
  readonly deviceId?: string | undefined;
  /** Its list was submitted without it. */
  readonly isLate: boolean;
  /** Whether its person still has to hear that it doesn't count. */
  readonly isUntold: boolean;
  /** Its entry in the history, and the answer that stood when it got there. */
  readonly entry?: { readonly id: string; readonly standing: Row } | undefined;
}

export interface ReplacedAnswers {
  /** The id of the item. */
  readonly id: string;
  readonly tableName: string;
  readonly answers: readonly ReplacedAnswer[];
}

const toStored = ({ table, row }: RowBeside): StoredBeside => ({ tableName: table.name, row });
export const fromStored = ({ tableName, row }: StoredBeside): RowBeside => ({
  table: tableOf({ tableName }),
  row,
});

const read = ({ database }: Intake, itemId: string): ReplacedAnswers | undefined =>
  readRecord<ReplacedAnswers>(database, NOTES, itemId);

export const write = ({ database }: Intake, notes: ReplacedAnswers): void =>
  writeRecord(database, NOTES, notes);

const change = (
  intake: Intake,
  notes: ReplacedAnswers,
  replaced: ReplacedAnswer,
  changes: Partial<ReplacedAnswer>,
): void =>
  write(intake, {
    ...notes,
    answers: notes.answers.map((one) => (one === replaced ? { ...one, ...changes } : one)),
  });

function add(
  intake: Intake,
  { table, itemId }: Pick<AnswerVersions, "table" | "itemId">,
  replaced: ReplacedAnswer,
): void {
  const answers = read(intake, itemId)?.answers ?? [];
  write(intake, { id: itemId, tableName: table.name, answers: [...answers, replaced] });
}

/**
 * To be called when a device has changed an answer. If that one had given way, the device itself has it in the history,
 * or takes it for a slip. What comes from there next stands beside the new answer.
 */
export function forgetChanged(intake: Intake, { itemId, before = {} }: AnswerVersions): void {
  const notes = read(intake, itemId);
  if (!notes) return;
  const answers = notes.answers.flatMap((replaced) => {
    const { answer, deviceId, entry } = replaced;
    if (differs(GIVEN, answer, before))
      return [deviceId === intake.deviceId ? { ...replaced, deviceId: undefined } : replaced];
    if (entry) removeFromHistory(intake, entry.id);
    return [];
  });
  write(intake, { ...notes, answers });
}

/**
 * Replaces another device's answer, of which this one did not know. What stands beside it becomes what this device has
 * there, and its changes to that follow. Photos that several people have taken for one item all stay, until one of them
 * submits it.
 */
export function replaceAnother(intake: Intake, versions: AnswerVersions, isSubmission: boolean): void {
  const { itemId, current, row } = versions;
  const beside = readBeside(intake, itemId, current).filter((one) => one.row.active === 1);
  const isShared = !isSubmission && !differs(VALUE, current, row) && isPhotoItem(intake, current);
  if (!isShared)
    for (const { table, row: stored, own } of compareBeside(intake, versions))
      intake.adapt(table, stored, own ?? { active: 0 });
  if (!isAnswered(current) || isDerived(intake, current)) return;
  add(intake, versions, {
    answer: current,
    beside: beside.map(toStored),
    deviceId: findSender(intake, versions),
    isLate: isSubmission,
    // In an open list everybody sees what stands, and can correct it.
    isUntold: isSubmission,
  });
}

/** Sets aside an answer that came too late. Its person is told, again if the device sends it again. */
export function setAside(intake: Intake, versions: AnswerVersions): void {
  const { itemId, row } = versions;
  const notes = read(intake, itemId);
  const known = notes?.answers.find(
    ({ deviceId, answer }) => deviceId === intake.deviceId && !differs(GIVEN, row, answer),
  );
  if (notes && known) {
    change(intake, notes, known, { isUntold: true });
    return;
  }
  forgetChanged(intake, versions);
  // The device sends only what it has changed beside its answer.
  const beside = compareBeside(intake, versions).flatMap(({ table, own }) =>
    own?.active === 1 ? [toStored({ table, row: own })] : [],
  );
  add(intake, versions, { answer: row, beside, deviceId: intake.deviceId, isLate: true, isUntold: true });
}

/** Rows beside an answer have its time. */
const isOfStanding = (
  { database }: Intake,
  { id, tableName }: ReplacedAnswers,
  { updateTime }: Row,
): boolean => database.find(tableOf({ tableName }), { id })?.updateTime === updateTime;

const isFrom = (intake: Intake) => (one: ReplacedAnswer) => one.deviceId === intake.deviceId;

/** Notes this device's answer if others have changed or submitted it before its choices or photos came. */
function addOvertaken(intake: Intake, itemId: string): void {
  const { database, deviceId } = intake;
  if (read(intake, itemId)?.answers.some(isFrom(intake))) return;
  for (const [name, lists] of Object.entries(LISTS)) {
    const table = tableOf({ tableName: name });
    const answer = intake.recall(name, itemId)?.row;
    const item = answer && database.find(table, answer);
    if (!item || !isAnswered(answer) || !differs(GIVEN, answer, item)) continue;
    const [list] = database.query(
      `SELECT completionTime FROM ${lists} WHERE id = ?`,
      item.listInstanceId ?? null,
    );
    const isLate = list?.completionTime != null;
    if (isLate || !isPhotoItem(intake, item))
      add(intake, { table, itemId }, { answer, beside: [], deviceId, isLate, isUntold: isLate });
  }
}

/**
 * Rows beside an answer share its fate. If another one stands, the device gets its change back, and the result is true.
 */
export function setAsideWithAnswer(
  intake: Intake,
  table: SyncedTable,
  row: Row,
  current: Row | undefined,
): boolean {
  if (!("itemResultId" in row)) return false;
  const itemId = String(row.itemResultId);
  if (!current) addOvertaken(intake, itemId);
  const notes = read(intake, itemId);
  const own = notes?.answers.find(isFrom(intake));
  const isWithOwn =
    notes &&
    own &&
    belongsToAnswer(intake, { table, row }, own.answer) &&
    // Flags follow from the answer that stands, also on the device whose answer doesn't.
    (own.isLate || table.name !== FLAGS) &&
    // A device may send what it has received, or a photo of an earlier answer that stands.
    !(current && Object.keys(findChanges(current, row)).length === 0) &&
    !isOfStanding(intake, notes, row);
  if (isWithOwn) {
    const keyOf = (one: StoredBeside) => one.tableName + table.entity.getDirtyItemId(one.row);
    const stored = toStored({ table, row });
    const others = own.beside.filter((one) => keyOf(one) !== keyOf(stored));
    change(intake, notes, own, { beside: [...others, stored] });
  }
  // In an open list, the photos of several people all stay.
  const isAside = isWithOwn
    ? own.isLate || !isPhotoItem(intake, own.answer)
    : isFlagOfOthers(intake, table, row);
  if (!isAside) return false;
  if (current) intake.update(table, current, {});
  else intake.insert(table, { ...row, active: 0 });
  return true;
}

/** The person and time of another's photo that an item still has, when somebody takes their own away. */
export function findOtherPhoto(intake: Intake, { itemId, current }: AnswerVersions): Row | undefined {
  const photos = readBeside(intake, itemId, current).filter(isChosen);
  const isThere = ({ row }: StoredBeside) => photos.some((photo) => photo.row.resultId === row.resultId);
  return read(intake, itemId)?.answers.findLast(({ beside }) => beside.some(isThere))?.answer;
}

import { type Row, tableOf } from "../data/tables";
import { differs, findChanges, GIVEN, hasValue, isAnswered, VALUE } from "./answerColumns";
import { findSender, isDerived } from "./answerOrigin";
import { LISTS, readSubmitTime } from "./answerTables";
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
import {
  addNote,
  changeNote,
  type ItemNotes,
  noteBeside,
  readNotes,
  type ReplacedAnswer,
  toStored,
  writeNotes,
} from "./replacedNotes";

const isFrom = (intake: Intake) => (one: ReplacedAnswer) => one.deviceId === intake.deviceId;

/**
 * To be called when a device has changed an answer. If that one had given way, its note goes: the device itself has it in
 * the history, or takes it for a slip.
 */
export function forgetChanged(intake: Intake, { itemId, before = {} }: AnswerVersions): void {
  const notes = readNotes(intake, itemId);
  if (!notes) return;
  const isChanged = ({ answer }: ReplacedAnswer) => !differs(GIVEN, answer, before);
  for (const { entry } of notes.answers.filter(isChanged)) if (entry) removeFromHistory(intake, entry.id);
  const others = notes.answers.filter((one) => !isChanged(one));
  // What comes from the device next stands beside its new answer.
  const answers = others.map((one) => (isFrom(intake)(one) ? { ...one, deviceId: undefined } : one));
  writeNotes(intake, { ...notes, answers });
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
  addNote(intake, versions, {
    answer: current,
    beside: beside.map(toStored),
    deviceId: findSender(intake, versions),
    isLate: isSubmission,
    // In an open list everybody sees what stands, and can correct it.
    isUntold: isSubmission,
  });
}

/** The person and time of another's photo that an item still has, when somebody takes their own away. */
export function findOtherPhoto(intake: Intake, { itemId, current }: AnswerVersions): Row | undefined {
  const photos = new Set(
    readBeside(intake, itemId, current)
      .filter(isChosen)
      .map(({ row }) => row.resultId),
  );
  const isThere = ({ row }: Pick<RowBeside, "row">) => photos.has(row.resultId);
  return readNotes(intake, itemId)?.answers.findLast(({ beside }) => beside.some(isThere))?.answer;
}

/** Sets aside an answer that came too late. Its person is told, again if the device sends it again. */
export function setAside(intake: Intake, versions: AnswerVersions): void {
  const { itemId, row } = versions;
  const notes = readNotes(intake, itemId);
  const known = notes?.answers.find((one) => isFrom(intake)(one) && !differs(GIVEN, row, one.answer));
  if (notes && known) {
    changeNote(intake, notes, known, { isUntold: true });
    return;
  }
  forgetChanged(intake, versions);
  // The device sends only what it has changed beside its answer. One with a value of its own has no choices.
  const beside = compareBeside(intake, versions)
    .flatMap(({ table, own }) => (own?.active === 1 ? [{ table, row: own }] : []))
    .filter((one) => !(hasValue(row) && isChosen(one)))
    .map(toStored);
  addNote(intake, versions, { answer: row, beside, deviceId: intake.deviceId, isLate: true, isUntold: true });
}

/** Rows beside an answer have its time. */
const isBeside = (answer: Row | undefined, { updateTime }: Row): boolean =>
  answer !== undefined && isAnswered(answer) && answer.updateTime === updateTime;

/** What this device has already sent beside its answer, whatever others have made of it since. */
const readSentBeside = (intake: Intake, itemId: string, answer: Row): readonly RowBeside[] =>
  readBeside(intake, itemId, answer).flatMap(({ table, row }) => {
    const sent = intake.recall(table.name, table.entity.getDirtyItemId(row))?.row;
    return sent?.active === 1 && isBeside(answer, sent) ? [{ table, row: sent }] : [];
  });

/** Notes this device's answer if others have changed or submitted it before its choices or photos came or went. */
function noteOvertaken(intake: Intake, beside: RowBeside, current: Row | undefined): void {
  // Flags and added photos come at any time, and say nothing about an earlier answer.
  if (beside.table.name === FLAGS) return;
  const itemId = String(beside.row.itemResultId);
  if (readNotes(intake, itemId)?.answers.some(isFrom(intake))) return;
  for (const table of Object.keys(LISTS).map((tableName) => tableOf({ tableName }))) {
    const answer = intake.recall(table.name, itemId)?.row;
    const item = answer && intake.database.find(table, answer);
    if (!item || !differs(GIVEN, answer, item)) continue;
    // An answer comes with new rows, a cleared item with changed ones. All others are only sent again.
    if (isAnswered(answer) === (current !== undefined)) continue;
    if (!belongsToAnswer(intake, beside, answer)) continue;
    const isLate = readSubmitTime(intake, table, item) !== undefined;
    if (isLate || !isPhotoItem(intake, item))
      addNote(
        intake,
        { table, itemId },
        {
          answer,
          beside: readSentBeside(intake, itemId, answer).map(toStored),
          deviceId: intake.deviceId,
          isLate,
          isUntold: isLate,
        },
      );
  }
}

/** The device's answer that has given way, if it has sent the row beside that one. */
function findOwner(
  intake: Intake,
  notes: ItemNotes,
  beside: RowBeside,
  current: Row | undefined,
): ReplacedAnswer | undefined {
  const own = notes.answers.find(isFrom(intake));
  if (!own || !belongsToAnswer(intake, beside, own.answer)) return undefined;
  // Flags follow from the answer that stands, also on the device whose answer doesn't, once it has heard of that.
  if (beside.table.name === FLAGS && !own.isLate && !isBeside(own.answer, beside.row)) return undefined;
  // A device may send what it has received, or a photo of an earlier answer that stands.
  const isReceived = current && Object.keys(findChanges(current, beside.row)).length === 0;
  const standing = intake.database.find(tableOf(notes), { id: notes.id });
  // Two people may have answered in the same second.
  const isOfStanding = isBeside(standing, beside.row) && !isBeside(own.answer, beside.row);
  return isReceived || isOfStanding ? undefined : own;
}

/** If the answer beside which the device has a row has given way, notes the row with it, and gives that answer. */
export function noteBesideReplaced(
  intake: Intake,
  beside: RowBeside,
  current: Row | undefined,
): ReplacedAnswer | undefined {
  if (!("itemResultId" in beside.row)) return undefined;
  noteOvertaken(intake, beside, current);
  const notes = readNotes(intake, String(beside.row.itemResultId));
  const own = notes && findOwner(intake, notes, beside, current);
  if (!own) return undefined;
  // Others may have submitted the list since then, without this photo.
  const isLeftOut =
    !own.isLate &&
    isPhotoItem(intake, own.answer) &&
    readSubmitTime(intake, tableOf(notes), own.answer) !== undefined;
  const changes = isLeftOut ? { isLate: true, isUntold: true } : {};
  noteBeside(intake, notes, own, beside, changes);
  return { ...own, ...changes };
}

/** Whether a row gives way with its answer. In an open list, the photos of several people all stay. */
export const isReplacedToo = (intake: Intake, { answer, isLate }: ReplacedAnswer): boolean =>
  isLate || !isPhotoItem(intake, answer);

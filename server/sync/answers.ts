import { isCarriedMark } from "../../app/listEngine/itemsBelow";
import { CHANGE_TIME, type Row, type SyncedTable } from "../data/tables";
import { ANSWER, differs, findChanges, GIVEN, hasValue, isAnswered, only, without } from "./answerColumns";
import { readSubmitTime } from "./answerTables";
import { mergeAssignee } from "./assignments";
import { isPhotoItem, lacksChoices, readBeside } from "./besideAnswers";
import { watchForDeletion } from "./deletedLists";
import type { AnswerVersions, Intake } from "./intake";
import { findOtherPhoto, forgetChanged, replaceAnother, setAside } from "./replacedAnswers";
import { isSectionSettled } from "./sections";
import { hasSubmitted, readSubmitted } from "./submissions";
import { isTied } from "./tiedAnswers";

// In the examples here, Ana and Ben answer one list on two tablets without a network. Ben submits it at 10:00, and Ana's tablet
// sends its answers later.

const PROPERTY = "WorkOrderInstanceProperty";

/**
 * Whether the submission included an answer that Ben's tablet sends after the list. It marks its answers as swept, which counts
 * even if the tablet's clock was ahead. An answer without a new mark has to be from before 10:00.
 */
const isSubmittedWith = ({ row, before }: AnswerVersions, submitTime: number): boolean =>
  differs(["swept"], row, before) ? Boolean(row.swept) : Number(row.updateTime ?? 0) <= submitTime;

/** Whether nobody has answered an item, though it may be marked as not applicable with its section or work order. */
const isOpen = (row: Row = {}): boolean => !isAnswered(row) || isCarriedMark(row);

/**
 * Whether an answer stands where a submitted list or a closed work order has none, such as Ana's 38 °F of 9:50: it was given
 * before that, and changes nothing else in the list.
 */
const isAwaited = (intake: Intake, { name }: SyncedTable, answer: Row, submitTime: number): boolean =>
  !isOpen(answer) &&
  Math.max(Number(answer.updateTime), Number(answer.completionTime)) <= submitTime &&
  (name === PROPERTY || !isTied(intake, answer));

/**
 * What a sent answer is to the submission. All that Ben's tablet has submitted is its "record", hidden items and formulas too.
 * Ana's 38 °F of 9:50 are "part" of it if Ben has left that item open, and otherwise "late".
 */
function findSubmission(intake: Intake, versions: AnswerVersions): "none" | "part" | "record" | "late" {
  const { table, current, before, row } = versions;
  const submitTime = readSubmitTime(intake, table, current);
  if (submitTime === undefined) {
    if (current.swept && !before?.swept) return "late";
    return row.swept ? "part" : "none";
  }
  if (hasSubmitted(intake, String(current.listInstanceId)) && isSubmittedWith(versions, submitTime))
    return table.name === PROPERTY ? "part" : "record";
  const isNew = differs(GIVEN, row, before) && isOpen(current);
  return isNew && isAwaited(intake, table, row, submitTime) ? "part" : "late";
}

/** Whether a tablet sends an item as open that has an answer, which stays. Ana's 38 °F may arrive before Ben's open item. */
function isLeftOpen(intake: Intake, { table, current, before, row }: AnswerVersions): boolean {
  if (!isOpen(before) || !isOpen(row) || isOpen(current)) return false;
  const submitTime = readSubmitTime(intake, table, current);
  return submitTime === undefined || isAwaited(intake, table, current, submitTime);
}

/**
 * The open item that Ben has submitted, if Ana's 38 °F stand there by now and she has corrected them to 39 °F at 9:55. The
 * correction then counts as her first answer to it.
 */
function findCorrected(intake: Intake, versions: AnswerVersions): Row | undefined {
  const { table, current, before, row } = versions;
  const isCorrection = !isOpen(current) && !differs(GIVEN, current, before) && differs(GIVEN, row, before);
  const submitTime = readSubmitTime(intake, table, current) ?? 0;
  if (!isCorrection || Number(row.updateTime) > submitTime) return undefined;
  const submitted = readSubmitted(intake, versions);
  return submitted && isOpen(submitted) ? only(submitted, ANSWER) : undefined;
}

/** Whether somebody takes photos away that stand in rows of their own. */
const isPhotoCleared = (intake: Intake, { current, row }: AnswerVersions): boolean =>
  !isAnswered(row) && isAnswered(current) && !hasValue(current) && isPhotoItem(intake, current);

/**
 * Merges the columns of an answer, which a device changes as a whole or not at all. What Ana answers at 10:05, without knowing
 * that the list was submitted, goes into the item's history and changes nothing: then the result is undefined.
 */
export function mergeAnswer(intake: Intake, versions: AnswerVersions, changed: Row): Row | undefined {
  const { table, itemId, current, before, row, startedFrom } = versions;
  const submitted = findCorrected(intake, versions);
  if (submitted) {
    // The 38 may be taken back in one message, and the 39 come in the next.
    if (isOpen(row))
      for (const beside of readBeside(intake, itemId, current))
        intake.adapt(beside.table, beside.row, { active: 0 });
    const reopened = { ...versions, current: { ...current, ...submitted } };
    return { ...submitted, ...(!isOpen(row) && mergeAnswer(intake, reopened, changed)) };
  }
  const changes = mergeAssignee(intake, versions, changed);
  const isGiven = differs(GIVEN, row, before);
  const submission = findSubmission(intake, versions);
  if (submission === "late") {
    if (isGiven) setAside(intake, versions);
    return isGiven ? undefined : without(changes, [...ANSWER, "isDisplayed"]);
  }
  const isOnRecord = submission === "record";
  const isChanged = isGiven || differs(["swept"], row, before);
  if (isLeftOpen(intake, versions)) return { ...without(changes, ANSWER), ...(isOnRecord && { swept: 1 }) };
  if (!isOnRecord && !isChanged) return without(changes, ANSWER);
  if (submission === "none" && isSectionSettled(intake, versions)) return without(changes, ANSWER);

  forgetChanged(intake, versions);
  const isAnotherOne = differs(GIVEN, current, before);
  if (submission === "none" && isPhotoCleared(intake, versions)) {
    // The item is open only once no photo is left. Until then it names whoever has taken the others.
    const other = isAnotherOne ? undefined : findOtherPhoto(intake, versions);
    return { ...without(changes, ANSWER), ...(other && findChanges(current, only(other, ANSWER))) };
  }
  const isUnheard = isAnotherOne && Number(current[CHANGE_TIME]) > startedFrom;
  if (isUnheard || (isGiven && lacksChoices(intake, versions)))
    replaceAnother(intake, versions, submission !== "none");
  if (isGiven) watchForDeletion(intake, { table, itemId, answer: row });
  const columns = isOnRecord ? [...ANSWER, "isDisplayed"] : ANSWER;
  const answer = submission === "part" ? { ...row, swept: 1 } : row;
  return { ...changes, ...findChanges(current, only(answer, columns)) };
}

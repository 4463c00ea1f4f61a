import { isCarriedMark } from "../../app/listEngine/itemsBelow";
import { CHANGE_TIME, type Row } from "../data/tables";
import { ANSWER, differs, findChanges, GIVEN, hasValue, isAnswered, only, without } from "./answerColumns";
import { readSubmitTime } from "./answerTables";
import { mergeAssignee } from "./assignments";
import { isPhotoItem, lacksChoices } from "./besideAnswers";
import { watchForDeletion } from "./deletedLists";
import type { AnswerVersions, Intake } from "./intake";
import { findOtherPhoto, forgetChanged, replaceAnother, setAside } from "./replacedAnswers";
import { isSectionSettled } from "./sections";
import { hasSubmitted } from "./submissions";

const PROPERTY = "WorkOrderInstanceProperty";

/**
 * Whether an answer was part of the submission, though it arrived after its list. The submission marks its answers as
 * swept: that counts whatever somebody did to the device's clock meanwhile, and is never taken back. For other answers
 * their time decides.
 */
const isSubmittedWith = ({ row, before }: AnswerVersions, submitTime: number): boolean =>
  differs(["swept"], row, before) ? Boolean(row.swept) : Number(row.updateTime ?? 0) <= submitTime;

/** Whether nobody has answered an item, though it may be marked as not applicable with its section or work order. */
const isOpen = (row: Row = {}): boolean => !isAnswered(row) || isCarriedMark(row);

/** Whether a closed work order lacks this answer, which somebody gave before it was closed. */
const isAwaited = ({ table, current, row }: AnswerVersions, closeTime: number): boolean =>
  table.name === PROPERTY && isOpen(current) && !isOpen(row) && Number(row.updateTime) <= closeTime;

/**
 * Whether the answer was submitted, and whether what the device sends now is part of that or comes too late for it. A
 * list that was submitted as a whole is on record with every item as the device had it, hidden ones and formulas too.
 */
function findSubmission(intake: Intake, versions: AnswerVersions): "none" | "part" | "record" | "late" {
  const { table, current, before, row } = versions;
  const submitTime = readSubmitTime(intake, table, current);
  if (submitTime === undefined) {
    if (current.swept && !before?.swept) return "late";
    return row.swept ? "part" : "none";
  }
  if (isAwaited(versions, submitTime)) return "none";
  if (!hasSubmitted(intake, String(current.listInstanceId)) || !isSubmittedWith(versions, submitTime))
    return "late";
  return table.name === PROPERTY ? "part" : "record";
}

/**
 * Whether a device has left an item open that another one has answered. That answer stays, unless the device submits its
 * list, which is on record as it has it.
 */
const isLeftOpen = ({ current, before, row }: AnswerVersions): boolean =>
  isOpen(before) && isOpen(row) && !row.swept && !isOpen(current);

/** Whether somebody takes photos away that stand in rows of their own. */
const isPhotoCleared = (intake: Intake, { current, row }: AnswerVersions): boolean =>
  !isAnswered(row) && isAnswered(current) && !hasValue(current) && isPhotoItem(intake, current);

/**
 * Merges the columns of an answer, which a device changes as a whole or not at all. An answer that was given without
 * knowing that its list was submitted goes into the item's history and changes nothing: then the result is undefined.
 */
export function mergeAnswer(intake: Intake, versions: AnswerVersions, changed: Row): Row | undefined {
  const { table, itemId, current, before, row, startedFrom } = versions;
  const changes = mergeAssignee(intake, versions, changed);
  const isGiven = differs(GIVEN, row, before);
  const submission = findSubmission(intake, versions);
  if (submission === "late") {
    if (isGiven) setAside(intake, versions);
    return isGiven ? undefined : without(changes, [...ANSWER, "isDisplayed"]);
  }
  const isOnRecord = submission === "record";
  const isChanged = isGiven || differs(["swept"], row, before);
  if (!isOnRecord && (!isChanged || isLeftOpen(versions))) return without(changes, ANSWER);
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
  return { ...changes, ...findChanges(current, only(row, columns)) };
}

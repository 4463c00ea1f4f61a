import { isCarriedMark } from "../../app/listEngine/itemsBelow";
import { CHANGE_TIME, type Row, type SyncedTable } from "../data/tables";
import { ANSWER, differs, findChanges, GIVEN, isAnswered, only, without } from "./answerColumns";
import { watchForDeletion } from "./deletedLists";
import type { AnswerVersions, Intake } from "./intake";
import { forgetLateAnswer, setAside } from "./lateAnswers";
import { hasOtherPhotos, replaceAnother } from "./replacedAnswers";
import { isSectionSettled } from "./sections";
import { hasSubmitted } from "./submissions";

const PROPERTY = "WorkOrderInstanceProperty";

/** Tables that hold answers, each with the table of the lists that they belong to. */
const LISTS: Readonly<Record<string, string | undefined>> = {
  ItemResult: "ListInstance",
  [PROPERTY]: "WorkOrderInstance",
  AssetInstanceProperty: "AssetInstance",
};

export const isAnswer = ({ name }: SyncedTable): boolean => name in LISTS;

/**
 * Whether an answer was part of the submission, though it arrived after its list. The submission marks its answers as
 * swept: that counts whatever somebody did to the device's clock meanwhile, and is never taken back. For other answers
 * their time decides.
 */
const isSubmittedWith = (list: Row, row: Row, before: Row | undefined): boolean =>
  differs(["swept"], row, before)
    ? Boolean(row.swept)
    : Number(row.updateTime ?? 0) <= Number(list.completionTime);

/** Whether nobody has answered an item, though it may be marked as not applicable with its section or work order. */
const isOpen = (row: Row = {}): boolean => !isAnswered(row) || isCarriedMark(row);

/** Whether a closed work order lacks this answer, which somebody gave before it was closed. */
const isAwaited = (order: Row, { table, current, row }: AnswerVersions): boolean =>
  table.name === PROPERTY &&
  isOpen(current) &&
  !isOpen(row) &&
  Number(row.updateTime) <= Number(order.completionTime);

/**
 * Whether the answer was submitted, and whether what the device sends now is part of that or comes too late for it. A
 * list that was submitted as a whole is on record with every item as the device had it, hidden ones and formulas too.
 */
function findSubmission(intake: Intake, versions: AnswerVersions): "none" | "part" | "record" | "late" {
  const { table, current, before, row } = versions;
  const listId = String(current.listInstanceId);
  const [list] = intake.database.query(
    `SELECT completionTime FROM ${LISTS[table.name]} WHERE id = ?`,
    listId,
  );
  if (list?.completionTime != null) {
    if (isAwaited(list, versions)) return "none";
    if (!hasSubmitted(intake, listId) || !isSubmittedWith(list, row, before)) return "late";
    return table.name === PROPERTY ? "part" : "record";
  }
  if (current.swept && !before?.swept) return "late";
  return row.swept ? "part" : "none";
}

/**
 * Whether a device has left an item open that another one has answered. That answer stays, unless the device submits its
 * list, which is on record as it has it.
 */
const isLeftOpen = ({ current, before, row }: AnswerVersions): boolean =>
  isOpen(before) && isOpen(row) && !row.swept && !isOpen(current);

/**
 * Merges the columns of an answer, which a device changes as a whole or not at all. An answer that was given without
 * knowing that its list was submitted goes into the item's history and changes nothing: then the result is undefined.
 */
export function mergeAnswer(intake: Intake, versions: AnswerVersions, changes: Row): Row | undefined {
  const { table, itemId, current, before, row, startedFrom } = versions;
  const isGiven = differs(GIVEN, row, before);
  const submission = findSubmission(intake, versions);
  if (submission === "late") {
    if (isGiven) setAside(intake, versions);
    return isGiven ? undefined : without(changes, [...ANSWER, "isDisplayed"]);
  }
  const isOnRecord = submission === "record";
  const isChanged = isGiven || differs(["swept"], row, before);
  const isKept =
    (!isOnRecord && (!isChanged || isLeftOpen(versions))) ||
    (submission === "none" && (hasOtherPhotos(intake, versions) || isSectionSettled(intake, versions)));
  if (isKept) return without(changes, ANSWER);
  if (Number(current[CHANGE_TIME]) > startedFrom && differs(GIVEN, current, before))
    replaceAnother(intake, versions, submission !== "none");
  forgetLateAnswer(intake, itemId);
  if (isGiven) watchForDeletion(intake, { table, itemId, answer: row });
  const columns = isOnRecord ? [...ANSWER, "isDisplayed"] : ANSWER;
  return { ...changes, ...findChanges(current, only(row, columns)) };
}

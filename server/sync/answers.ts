import { CHANGE_TIME, type Row, type SyncedTable } from "../data/tables";
import { ANSWER, differs, findChanges, GIVEN, only, read, without } from "./answerColumns";
import { watchForDeletion } from "./deletedLists";
import type { AnswerVersions, Intake } from "./intake";
import { forgetLateAnswer, setAside } from "./lateAnswers";
import { hasOtherPhotos, replaceAnother } from "./replacedAnswers";

const PROPERTY = "WorkOrderInstanceProperty";

/** Tables that hold answers, each with the table of the lists that they belong to. */
const LISTS: Readonly<Record<string, string | undefined>> = {
  ItemResult: "ListInstance",
  [PROPERTY]: "WorkOrderInstance",
  AssetInstanceProperty: "AssetInstance",
};

/** A note that the server keeps for the device that has submitted a list. */
const SUBMISSION = "Submission";

export const isAnswer = ({ name }: SyncedTable): boolean => name in LISTS;

/**
 * Notes which device has submitted a list. Of several the first one does, and only its answers belong to the
 * submission.
 */
export const noteSubmission = (intake: Intake, listId: string): void =>
  intake.remember(SUBMISSION, listId, { row: {}, startedFrom: 0 });

/**
 * Whether an answer was part of the submission, though it arrived after its list. The submission marks its answers as
 * swept: that counts whatever somebody did to the device's clock meanwhile, and is never taken back. For other answers
 * their time decides.
 */
const isSubmittedWith = (list: Row, row: Row, before: Row | undefined): boolean =>
  differs(["swept"], row, before)
    ? Boolean(row.swept)
    : Number(row.updateTime ?? 0) <= Number(list.completionTime);

/**
 * Whether a closed work order lacks this answer, which somebody gave before it was closed. Nobody has answered the item
 * otherwise: only closing marks what is open as not applicable.
 */
const isAwaited = (order: Row, { table, current, row }: AnswerVersions): boolean =>
  table.name === PROPERTY &&
  (current.completionTime == null || read(current, "isMarkedNA") !== null) &&
  row.completionTime != null &&
  read(row, "isMarkedNA") === null &&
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
    if (!intake.recall(SUBMISSION, listId) || !isSubmittedWith(list, row, before)) return "late";
    return table.name === PROPERTY ? "part" : "record";
  }
  if (current.swept && !before?.swept) return "late";
  return row.swept ? "part" : "none";
}

/**
 * Whether a device only marked an open property as not applicable, as it does when it closes a work order, while
 * another device has answered it. That answer stays.
 */
const isLeftOpen = ({ table, current, before, row }: AnswerVersions): boolean =>
  table.name === PROPERTY &&
  read(row, "isMarkedNA") !== null &&
  read(current, "isMarkedNA") === null &&
  current.completionTime != null &&
  before?.completionTime == null;

/**
 * Merges the columns of an answer, which a device changes as a whole or not at all. An answer that was given without
 * knowing that its list was submitted goes into the item's history and changes nothing: then the result is undefined.
 */
export function mergeAnswer(intake: Intake, versions: AnswerVersions, changes: Row): Row | undefined {
  const { table, itemId, current, before, row, startedFrom } = versions;
  if (isLeftOpen(versions)) return without(changes, ANSWER);
  const isGiven = differs(GIVEN, row, before);
  const submission = findSubmission(intake, versions);
  if (submission === "late") {
    if (isGiven) setAside(intake, versions);
    return isGiven ? undefined : without(changes, [...ANSWER, "isDisplayed"]);
  }
  const isOnRecord = submission === "record";
  if (!isGiven && !isOnRecord && !differs(["swept"], row, before)) return changes;
  if (submission === "none" && hasOtherPhotos(intake, versions)) return without(changes, ANSWER);
  if (Number(current[CHANGE_TIME]) > startedFrom && differs(GIVEN, current, before))
    replaceAnother(intake, versions, submission !== "none");
  forgetLateAnswer(intake, itemId);
  if (isGiven) watchForDeletion(intake, { table, itemId, answer: row });
  const columns = isOnRecord ? [...ANSWER, "isDisplayed"] : ANSWER;
  return { ...changes, ...findChanges(current, only(row, columns)) };
}

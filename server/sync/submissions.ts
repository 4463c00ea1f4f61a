import type { Row, SyncedTable } from "../data/tables";
import { FLAGS } from "./besideAnswers";
import type { AnswerVersions, Intake } from "./intake";

/** A note that the server keeps for the device that has submitted a list. */
const SUBMISSION = "Submission";

/**
 * Notes which device has submitted a list. Of several the first one does, and only its answers belong to the
 * submission.
 */
export const noteSubmission = (intake: Intake, listId: string): void =>
  intake.remember(SUBMISSION, listId, { row: {}, startedFrom: 0 });

export const hasSubmitted = (intake: Intake, listId: string): boolean =>
  intake.recall(SUBMISSION, listId) !== undefined;

/** An item as another device had it when that submitted the list. */
export function readSubmitted(intake: Intake, { table, itemId, current }: AnswerVersions): Row | undefined {
  const [list] = intake.database.query(
    `SELECT deviceId FROM ReceivedRow WHERE itemId = ? AND tableName = '${SUBMISSION}' AND deviceId <> ?`,
    current.listInstanceId ?? null,
    intake.deviceId,
  );
  return list && intake.recall(table.name, itemId, String(list.deviceId))?.row;
}

// Flags follow from answers on every device, also on one that lacks the latest answer. A submitted list has those of the
// device that has submitted it.

function findListOfFlag(intake: Intake, { name }: SyncedTable, { itemResultId = null }: Row) {
  if (name !== FLAGS) return undefined;
  const [list] = intake.database.query(
    `SELECT list.id FROM ItemResult item JOIN ListInstance list ON list.id = item.listInstanceId
      WHERE item.id = ? AND list.completionTime IS NOT NULL`,
    itemResultId,
  );
  return list && String(list.id);
}

/** Whether the row is a flag in a list that this device has submitted. */
export function isFlagOnRecord(intake: Intake, table: SyncedTable, row: Row): boolean {
  const listId = findListOfFlag(intake, table, row);
  return listId !== undefined && hasSubmitted(intake, listId);
}

/** Whether the row is a flag in a list that another device has submitted. */
export function isFlagOfOthers(intake: Intake, table: SyncedTable, row: Row): boolean {
  const listId = findListOfFlag(intake, table, row);
  return listId !== undefined && !hasSubmitted(intake, listId);
}

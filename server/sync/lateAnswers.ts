import type { Row, SyncedTable } from "../data/tables";
import { differs, GIVEN, hasValue, isAnswered, only, VALUE } from "./answerColumns";
import { isDerived } from "./answerOrigin";
import { belongsToAnswer, compareBeside } from "./besideAnswers";
import { addOtherTime, addToHistory, copyToHistory } from "./earlierAnswers";
import type { AnswerVersions, Intake } from "./intake";
import { ownerOfFlag } from "./submissions";

/** A note that the server keeps for a device whose answer came too late. */
const LATE_ANSWER = "LateAnswer";

/** Whether somebody would miss an answer that came too late for the standing one. */
function isMissing(intake: Intake, answer: Row, standing: Row): boolean {
  if (!isAnswered(answer) || isDerived(intake, answer)) return false;
  // Several choices stand in rows of their own. Then the answer itself has no value to compare, and may differ.
  return !hasValue(answer) || differs(VALUE, answer, standing);
}

/** Sets aside an answer that came too late. Its person is told. */
export function setAside(intake: Intake, versions: AnswerVersions): void {
  const { table, itemId, current, row } = versions;
  const known = intake.recall(LATE_ANSWER, itemId)?.row;
  const isKnown = known !== undefined && !differs(GIVEN, row, known);
  const isMissed = isMissing(intake, row, current);
  const keep = isMissed ? addToHistory : addOtherTime;
  const auditId = isKnown ? known.auditId : keep(intake, row, current);
  intake.remember(LATE_ANSWER, itemId, {
    row: { ...only(row, [...GIVEN, "itemTemplateId"]), auditId: auditId ?? null },
    startedFrom: 0,
  });
  if (!isMissed) return;
  intake.noteUntold({ table, itemId, answer: row });
  if (isKnown || auditId == null) return;
  // The device sends only what it has changed beside its answer.
  for (const { table: beside, own } of compareBeside(intake, versions))
    if (own) copyToHistory(intake, { table: beside, row: own }, auditId);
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
  if (!("itemResultId" in row)) return false;
  const late = intake.recall(LATE_ANSWER, String(row.itemResultId))?.row;
  const isLate = late && belongsToAnswer(intake, { table, row }, late);
  if (!isLate && ownerOfFlag(intake, table, row) !== "other") return false;
  if (late?.auditId) copyToHistory(intake, { table, row }, late.auditId);
  if (current) intake.update(table, current, {});
  else intake.insert(table, { ...row, active: 0 });
  return true;
}

/** To be called when a later answer of the device is taken: what stands beside that one counts again. */
export const forgetLateAnswer = (intake: Intake, itemId: string): void => intake.forget(LATE_ANSWER, itemId);

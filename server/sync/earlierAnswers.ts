import { idOf } from "../../app/core/uuid";
import { ItemAudit } from "../../app/database/entities";
import { randomId } from "../connection/secrets";
import { type Row, tableOf, type Value } from "../data/tables";
import { differs } from "./answerColumns";
import { isDerived } from "./answerOrigin";
import type { RowBeside } from "./besideAnswers";
import type { Intake } from "./intake";

// Answers that give way to others, or come too late, stand in the history of their items.

/** Tables with rows beside an answer, each with the one that keeps them in the history. */
const HISTORY: Readonly<Record<string, string | undefined>> = {
  ItemResultValue: "ItemAuditValue",
  ItemResultHasPeripheral: "ItemAuditHasPeripheral",
};

/** The entry names no auditing person and has no comment, since nobody has changed the answer. */
export function addToHistory(intake: Intake, answer: Row): string {
  const id = randomId();
  const { now } = intake.database.clock;
  const times = { createTime: now, updateTime: now };
  intake.insert(tableOf(ItemAudit), { ...answer, ...times, id, active: 1 });
  return id;
}

/**
 * Keeps an answer that says the same as the standing one, if it is a temperature that was measured at another time: food
 * may have been measured in time there, and too late here.
 */
export function addOtherTime(intake: Intake, answer: Row, standing: Row): string | null {
  if (answer.resultDouble == null || isDerived(intake, answer)) return null;
  if (!differs(["completionTime"], answer, standing)) return null;
  const [check] = intake.database.query(
    "SELECT id FROM ListInstance WHERE id = ? AND workflowInstanceId IS NOT NULL",
    answer.listInstanceId ?? null,
  );
  return check ? addToHistory(intake, answer) : null;
}

export function copyToHistory(intake: Intake, { table, row }: RowBeside, itemAuditId: Value): void {
  const tableName = HISTORY[table.name];
  if (tableName === undefined) return;
  const history = tableOf({ tableName });
  // One choice can belong to several earlier answers.
  const copy = { ...row, id: idOf(String(row.id), String(itemAuditId)), itemAuditId };
  const stored = intake.database.find(history, copy);
  if (stored) intake.adapt(history, stored, copy);
  else if (row.active !== 0) intake.insert(history, copy);
}

import { idOf } from "../../app/core/uuid";
import { ItemAudit } from "../../app/database/entities";
import { randomId } from "../connection/secrets";
import { type Row, tableOf, type Value } from "../data/tables";
import type { RowBeside } from "./besideAnswers";
import type { Intake } from "./intake";

// Answers that give way to others, or come too late, stand in the history of their items.

const HISTORY = tableOf(ItemAudit);

/** Tables with rows beside an answer, each with the one that keeps them in the history. */
const BESIDE: Readonly<Record<string, string | undefined>> = {
  ItemResultValue: "ItemAuditValue",
  ItemResultHasPeripheral: "ItemAuditHasPeripheral",
};

/** The entry names no auditing person and has no comment, since nobody has changed the answer. */
export function addToHistory(intake: Intake, answer: Row): string {
  const id = randomId();
  const { now } = intake.database.clock;
  const times = { createTime: now, updateTime: now };
  intake.insert(HISTORY, { ...answer, ...times, id, active: 1 });
  return id;
}

/** The entry no longer names its item, since devices show every one that does. */
export function removeFromHistory(intake: Intake, id: string): void {
  const entry = intake.database.find(HISTORY, { id });
  if (entry) intake.update(HISTORY, entry, { active: 0, itemTemplateId: null });
}

export function copyToHistory(intake: Intake, { table, row }: RowBeside, itemAuditId: Value): void {
  const tableName = BESIDE[table.name];
  if (tableName === undefined) return;
  const history = tableOf({ tableName });
  // One choice can belong to several earlier answers.
  const copy = { ...row, id: idOf(String(row.id), String(itemAuditId)), itemAuditId };
  const stored = intake.database.find(history, copy);
  if (stored) intake.adapt(history, stored, copy);
  else if (row.active !== 0) intake.insert(history, copy);
}

/** Whether a photo stands in the history of its item, apart from one entry. */
export const isInHistory = (
  { database }: Intake,
  { listInstanceId = null, itemTemplateId = null }: Row,
  photo: Value,
  exceptId: string | undefined,
): boolean =>
  database.query(
    `SELECT 1 FROM ${HISTORY.name} entry JOIN ItemAuditValue value ON value.itemAuditId = entry.id AND value.active = 1
      WHERE entry.listInstanceId = ? AND entry.itemTemplateId = ? AND value.resultId = ?
        AND entry.id IS NOT ?`,
    listInstanceId,
    itemTemplateId,
    photo,
    exceptId ?? null,
  ).length > 0;

import { WorkOrderInstance } from "../../app/database/entities";
import { type Row, type SyncedTable, tableOf } from "../data/tables";
import type { Intake } from "./intake";

const WORK_ORDER = tableOf(WorkOrderInstance);

/** Devices make work orders without a line, so the number by which people call one comes from here. Others stay as sent. */
export function withReferenceNumber({ database }: Intake, table: SyncedTable, row: Row): Row {
  if (table !== WORK_ORDER || row.referenceId != null) return row;
  const [last] = database.query(
    `SELECT max(CAST(referenceId AS INTEGER)) AS number FROM ${WORK_ORDER.name} WHERE listId = ?`,
    row.listId ?? null,
  );
  return { ...row, referenceId: String(Number(last?.number ?? 0) + 1) };
}

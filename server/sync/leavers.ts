import { Person } from "../../app/database/entities";
import { assignedWork } from "../../app/listEngine/assignedWork";
import type { RowChanges } from "../data/rowChanges";
import { type Row, tableOf } from "../data/tables";
import type { ReceivedRows } from "./intake";

const PERSON = tableOf(Person);
const READ_LEAVERS = `SELECT id FROM ${PERSON.name} WHERE active = 0`;

/** Takes from people who were deleted what they were to do. */
export function releaseWork(changes: RowChanges, leavers = changes.database.query(READ_LEAVERS)): void {
  if (leavers.length === 0) return;
  const { database } = changes;
  const personIds = leavers.map(({ id }) => String(id));
  database.transaction(() => {
    for (const { entity, sql, values, release } of assignedWork(personIds, database.clock.now))
      for (const row of database.query(sql, ...values)) changes.update(tableOf(entity), row, release);
  });
}

/** Of these ids of people and assignments, the people who were deleted. */
const READ_NAMED = `${READ_LEAVERS} AND id IN (SELECT value FROM json_each(?1)
  UNION SELECT assignedId FROM ItemAssignment WHERE id IN (SELECT value FROM json_each(?1)))`;

/** A tablet may give work to somebody without having heard that they have left, or may have deleted them as older ones do. */
export function settleLeavers(changes: RowChanges, received: readonly ReceivedRows[]): void {
  const idsOf = ({ table }: ReceivedRows, row: Row) =>
    table === PERSON ? [row.id] : [row.assignedId, row.assignmentId];
  const named = received.flatMap((update) => update.rows.flatMap((row) => idsOf(update, row)));
  releaseWork(changes, changes.database.query(READ_NAMED, JSON.stringify(named)));
}

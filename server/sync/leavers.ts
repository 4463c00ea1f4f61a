import type { TableRows } from "../../app/http/syncHttpClient";
import { ASSIGNED_WORK } from "../../app/listEngine/assignedWork";
import type { LocationDatabase } from "../data/locationDatabase";
import { RowChanges } from "../data/rowChanges";
import { tableOf } from "../data/tables";

/**
 * Takes from people who were deleted what they were to do, also where a tablet gave it to them without having heard that
 * they have left. Gives the rows that devices have to hear of.
 */
export function releaseWork(database: LocationDatabase): readonly TableRows[] {
  const deleted = database.query("SELECT id FROM Person WHERE active = 0");
  const people = JSON.stringify(deleted.map(({ id }) => id));
  const released = ASSIGNED_WORK.flatMap(({ entity, sql, release }) =>
    database.query(sql, people).map((row) => ({ table: tableOf(entity), row, release })),
  );
  if (released.length === 0) return [];
  const changes = new RowChanges(database);
  database.transaction(() => {
    for (const { table, row, release } of released) changes.update(table, row, release);
  });
  return changes.changed();
}

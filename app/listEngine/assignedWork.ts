import type { Entity } from "../database/entities/declare";
import { ItemAssignment, ItemResult } from "../database/entities/itemResults";
import { ListInstance } from "../database/entities/lists";
import { WorkOrderInstance } from "../database/entities/workOrders";

interface AssignedWork {
  readonly entity: Entity;
  /** Finds the rows. */
  readonly sql: string;
  readonly values: readonly (string | number)[];
  /** Takes the work from its people. */
  readonly release: Readonly<Record<string, null | 0>>;
}

const PEOPLE = "(SELECT value FROM json_each(?))";

/** SQL: whether a list is still to do. Its `?` is now, in seconds. */
export const isToDo = (list: string) =>
  `${list}.completionTime IS NULL AND coalesce(${list}.expireTime > ?, 1)`;

/**
 * All that people still have to do. What is over is left out, done or missed: it goes on to say whose it was. `now` is in
 * seconds.
 */
export function assignedWork(personIds: readonly string[], now: number): readonly AssignedWork[] {
  const people = JSON.stringify(personIds);
  return [
    {
      entity: ListInstance,
      // Only with their templates an index leads to the open ones, past all that was ever completed.
      sql: `SELECT * FROM ListInstance WHERE listId IN (SELECT id FROM ListTemplate)
        AND ${isToDo("ListInstance")} AND assignedId IN ${PEOPLE}`,
      values: [now, people],
      release: { assignedId: null },
    },
    {
      entity: WorkOrderInstance,
      // They wait until somebody closes them, also after they have expired.
      sql: `SELECT * FROM WorkOrderInstance WHERE completionTime IS NULL AND assignedId IN ${PEOPLE}`,
      values: [people],
      release: { assignedId: null },
    },
    {
      entity: ItemResult,
      // CROSS JOIN keeps SQLite from going through all items. Their assignments may have ended before they arrived.
      sql: `SELECT item.* FROM ItemAssignment assignment CROSS JOIN ItemResult item
          ON item.assignmentId = assignment.id AND item.completionTime IS NULL
        CROSS JOIN ListInstance list ON list.id = item.listInstanceId AND ${isToDo("list")}
        WHERE assignment.assignedId IN ${PEOPLE}`,
      values: [now, people],
      release: { assignmentId: null },
    },
    {
      entity: ItemAssignment,
      sql: `SELECT * FROM ItemAssignment WHERE active = 1 AND assignedId IN ${PEOPLE}`,
      values: [people],
      release: { persist: null, active: 0 },
    },
  ];
}

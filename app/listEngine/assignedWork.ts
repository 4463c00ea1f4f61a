import type { Entity } from "../database/entities/declare";
import { ItemAssignment, ItemResult } from "../database/entities/itemResults";
import { ListInstance } from "../database/entities/lists";
import { WorkOrderInstance } from "../database/entities/workOrders";

interface AssignedWork {
  readonly entity: Entity;
  /** Finds the rows by the ids of people, which are bound as one JSON text. */
  readonly sql: string;
  /** Takes the work from them. */
  readonly release: Readonly<Record<string, null | 0>>;
}

const PEOPLE = "(SELECT value FROM json_each(?))";

/** Only with their templates an index leads to the open ones, past all that was ever completed. */
const openOnes = (entity: Entity): AssignedWork => ({
  entity,
  sql: `SELECT * FROM ${entity.tableName} WHERE listId IN (SELECT id FROM ListTemplate)
    AND completionTime IS NULL AND assignedId IN ${PEOPLE}`,
  release: { assignedId: null },
});

/** All that people still have to do. What is completed is left out: it goes on to say for whom it was done. */
export const ASSIGNED_WORK: readonly AssignedWork[] = [
  openOnes(ListInstance),
  openOnes(WorkOrderInstance),
  {
    entity: ItemResult,
    sql: `SELECT item.* FROM ItemAssignment assignment JOIN ItemResult item ON item.assignmentId = assignment.id
      JOIN ListInstance list ON list.id = item.listInstanceId AND list.completionTime IS NULL
      WHERE assignment.active = 1 AND assignment.assignedId IN ${PEOPLE}`,
    release: { assignmentId: null },
  },
  {
    entity: ItemAssignment,
    sql: `SELECT * FROM ItemAssignment WHERE active = 1 AND assignedId IN ${PEOPLE}`,
    release: { persist: null, active: 0 },
  },
];

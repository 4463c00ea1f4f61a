import { ItemAssignment, ItemResult } from "../../app/database/entities";
import { isToDo } from "../../app/listEngine/assignedWork";
import { permanentAssignmentOf } from "../../app/listEngine/permanentAssignment";
import type { RowChanges } from "../data/rowChanges";
import { tableOf } from "../data/tables";
import type { ReceivedRows } from "./intake";

const RESULT = tableOf(ItemResult);

/** Items still to do with the assignment that holds in all lists. Those assigned in their list only are left out. */
const READ_ITEMS = `SELECT result.*, ${permanentAssignmentOf("template.parentId")} AS standing
  FROM ItemResult result JOIN ItemTemplate template ON template.id = result.itemTemplateId
  JOIN ListInstance list ON list.id = result.listInstanceId AND ${isToDo("list")}
  LEFT JOIN ItemAssignment named ON named.id = result.assignmentId
  WHERE result.completionTime IS NULL AND (result.id IN (SELECT value FROM json_each(?)) OR result.itemTemplateId IN
      (SELECT id FROM ItemTemplate WHERE parentId IN (SELECT value FROM json_each(?))))
    AND (result.assignmentId IS NULL OR named.itemTemplateId IS NOT NULL)`;

/**
 * Corrects which assignments items name. A device names them for the lists that it knows, and may not have heard of the
 * latest assignment, which another one has made or taken away.
 */
export function settleAssignments(changes: RowChanges, received: readonly ReceivedRows[]): void {
  const valuesOf = (tableName: string, column: string) =>
    JSON.stringify(
      received
        .filter(({ table }) => table.name === tableName)
        .flatMap(({ rows }) => rows.map((row) => row[column])),
    );
  const items = changes.database.query(
    READ_ITEMS,
    changes.database.clock.now,
    valuesOf(RESULT.name, "id"),
    valuesOf(ItemAssignment.tableName, "itemTemplateId"),
  );
  for (const { standing = null, ...item } of items) {
    if (item.assignmentId !== standing) changes.update(RESULT, item, { assignmentId: standing });
  }
}

import { ItemAssignment, ItemResult, ListInstance } from "../../app/database/entities";
import { isToDo } from "../../app/listEngine/assignedWork";
import { permanentAssignmentOf } from "../../app/listEngine/permanentAssignment";
import type { RowChanges } from "../data/rowChanges";
import { type Row, tableOf } from "../data/tables";
import { differs, findChanges, GIVEN, isAnswered, only, without } from "./answerColumns";
import type { AnswerVersions, Intake, ReceivedRows } from "./intake";

const RESULT = tableOf(ItemResult);

/** Items still to do with the assignment that holds in all lists. Those assigned in their list only are left out. */
const READ_ITEMS = `SELECT result.*, ${permanentAssignmentOf("template.parentId")} AS standing
  FROM ItemResult result JOIN ItemTemplate template ON template.id = result.itemTemplateId
  JOIN ListInstance list ON list.id = result.listInstanceId AND ${isToDo("list")}
  LEFT JOIN ItemAssignment named ON named.id = result.assignmentId
  WHERE result.completionTime IS NULL AND (result.id IN (SELECT value FROM json_each(?))
      OR result.listInstanceId IN (SELECT value FROM json_each(?)) OR result.itemTemplateId IN
      (SELECT id FROM ItemTemplate WHERE parentId IN (SELECT value FROM json_each(?))))
    AND (result.assignmentId IS NULL OR named.itemTemplateId IS NOT NULL)`;

const READ_OF_ALL = "SELECT 1 FROM ItemAssignment WHERE id = ? AND itemTemplateId IS NOT NULL";

/**
 * Decides whose an item is when a device has not heard of all that others did. An answered item stays with whoever had it at
 * the answering tablet, unless it was given to somebody for this list alone. Where a device gives an item to somebody in all
 * lists, it spares answers, and those who cover in one list.
 */
export function mergeAssignee({ database }: Intake, versions: AnswerVersions, changes: Row): Row {
  const { current, before, row } = versions;
  const others = without(changes, ["assignmentId"]);
  const covers = ({ assignmentId = null }: Row) =>
    assignmentId !== null && database.query(READ_OF_ALL, assignmentId).length === 0;
  if (isAnswered(row) && differs(GIVEN, row, before) && !covers(current))
    return { ...others, ...findChanges(current, only(row, ["assignmentId"])) };
  if (changes.assignmentId === undefined || covers(changes)) return changes;
  const isUnheard = current.assignmentId !== before?.assignmentId;
  return isAnswered(current) || (isUnheard && covers(current)) ? others : changes;
}

/**
 * Corrects which assignments items name. A device names them for the lists that it knows, and may not have heard of the
 * latest assignment, which another one has made or taken away. A list that was over may be to do again.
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
    valuesOf(ListInstance.tableName, "id"),
    valuesOf(ItemAssignment.tableName, "itemTemplateId"),
  );
  for (const { standing = null, ...item } of items) {
    if (item.assignmentId !== standing) changes.update(RESULT, item, { assignmentId: standing });
  }
}

import { newId } from "../core/uuid";
import { type Batch, type Connection, insertRows, updateRow, updateRows } from "../database";
import { ItemAssignment, ItemResult } from "../database/entities/itemResults";
import { refuseGoneList } from "./closedLists";

interface AssignedItem {
  readonly itemResultId: string;
  readonly itemTemplateId: string;
}

/** Who is to do an item: in its list only, or from now on in all lists that contain it. */
export interface NewAssignment {
  readonly assignedId: string;
  readonly assignerId: string | null;
  readonly locationId: string | null;
  readonly assignedTime: number;
  readonly isPermanent: boolean;
}

const READ_CURRENT = `SELECT assignment.id, assignment.persist FROM ItemResult result
  JOIN ItemAssignment assignment ON assignment.id = result.assignmentId WHERE result.id = ?`;

/** Finds the open answers to an item in all lists of the location. */
const READ_OPEN = `SELECT result.id FROM ItemTemplate template
  JOIN ItemResult result ON result.itemTemplateId = template.id AND result.completionTime IS NULL
  WHERE template.parentId = ?`;

async function release(connection: Connection, itemResultId: string): Promise<Batch> {
  const [current] = await connection.runQuery(READ_CURRENT, [itemResultId]);
  if (!current) return [];
  // An assignment for one list ends by itself when no answer names it.
  if (!current.persist) return updateRow(ItemResult, { id: itemResultId, assignmentId: null });
  const assignmentId = String(current.id);
  const assigned = await connection
    .getRepository("ItemResult")
    .find({ where: { assignmentId }, select: ["id"] });
  return [
    ...updateRows(ItemResult, assigned, { assignmentId: null }),
    ...updateRow(ItemAssignment, { id: assignmentId, persist: null, active: 0 }),
  ];
}

async function give(
  connection: Connection,
  id: string,
  { itemResultId, itemTemplateId }: AssignedItem,
  { isPermanent, assignedTime, ...people }: NewAssignment,
): Promise<Batch> {
  const assignment = { id, ...people, assignedTime, createTime: assignedTime, updateTime: assignedTime };
  if (!isPermanent)
    return [
      ...insertRows(ItemAssignment, [assignment]),
      ...updateRow(ItemResult, { id: itemResultId, assignmentId: id }),
    ];
  const templates = connection.getRepository("ItemTemplate");
  const template = await templates.findOne({ where: { id: itemTemplateId } });
  if (!template) throw new Error("There is no such item on this device");
  const open = await connection.runQuery(READ_OPEN, [template.parentId]);
  return [
    ...insertRows(ItemAssignment, [{ ...assignment, itemTemplateId: template.parentId, persist: 1 }]),
    ...updateRows(
      ItemResult,
      open.map((row) => ({ id: String(row.id) })),
      { assignmentId: id },
    ),
  ];
}

/**
 * Takes an item from the person who has it, and assigns it to somebody else or to nobody. Gives the new assignment's
 * id.
 */
export async function assignItem(
  connection: Connection,
  item: AssignedItem,
  assignment: NewAssignment | null,
): Promise<string | null> {
  await refuseGoneList(connection, item.itemResultId);
  const id = assignment && newId();
  await connection.executeSql([
    ...(await release(connection, item.itemResultId)),
    ...(id ? await give(connection, id, item, assignment) : []),
  ]);
  const assignments = connection.getRepository("ItemAssignment");
  await assignments.deactivateOrphanedAssignments();
  await assignments.save();
  return id;
}

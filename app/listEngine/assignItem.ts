import { nowInSeconds } from "../core/time";
import { idOf, newId } from "../core/uuid";
import {
  type Batch,
  type Connection,
  insertRows,
  LATEST_FIRST,
  markRows,
  timeAfter,
  updateRow,
  updateRows,
  upsertRow,
} from "../database";
import { ItemAssignment, ItemResult } from "../database/entities/itemResults";
import { isToDo } from "./assignedWork";
import { refuseGoneList } from "./closedLists";
import { permanentAssignmentOf } from "./permanentAssignment";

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

interface CurrentAssignment {
  /** The item that its person has in all lists. */
  readonly itemOfAll: string | null;
  /** The assignment that holds in all lists, whoever has the item in this one. */
  readonly standing: string | null;
}

const READ_CURRENT = `SELECT own.itemTemplateId AS itemOfAll, ${permanentAssignmentOf("template.parentId")} AS standing
  FROM ItemResult result LEFT JOIN ItemTemplate template ON template.id = result.itemTemplateId
  LEFT JOIN ItemAssignment own ON own.id = result.assignmentId AND own.persist = 1 WHERE result.id = ?`;

/** Finds the open answers to an item in all lists of the location that are still to do. */
const READ_OPEN = `SELECT result.id, result.assignmentId FROM ItemTemplate template
  JOIN ItemResult result ON result.itemTemplateId = template.id AND result.completionTime IS NULL
  JOIN ListInstance list ON list.id = result.listInstanceId AND ${isToDo("list")}
  WHERE template.parentId = ?`;

async function readItemOfAll(connection: Connection, itemTemplateId: string): Promise<string> {
  const templates = connection.getRepository("ItemTemplate");
  const template = await templates.findOne({ where: { id: itemTemplateId } });
  if (!template?.parentId) throw new Error("There is no such item on this device");
  return template.parentId;
}

const columnsOf = ({ assignedId, assignerId, locationId, assignedTime }: NewAssignment) => ({
  assignedId,
  assignerId,
  locationId,
  assignedTime,
  createTime: assignedTime,
  updateTime: assignedTime,
});

/** Assigns one answer. Such an assignment ends by itself when no answer names it. */
const assignOnce = (id: string, itemResultId: string, assignment: NewAssignment): Batch => [
  ...insertRows(ItemAssignment, [{ ...columnsOf(assignment), id }]),
  ...updateRow(ItemResult, { id: itemResultId, assignmentId: id }),
];

/**
 * Says who has an item in all lists, in place of whoever had it. Each person has an assignment of their own, which
 * answered items and lists that are over go on to name. Those that end keep their time, and only the last word on the item
 * has a new one.
 */
async function assignForAll(
  connection: Connection,
  itemTemplateId: string,
  next: { readonly id: string; readonly assignment: NewAssignment } | null,
): Promise<Batch> {
  const assignments = connection.getRepository("ItemAssignment");
  const known = await assignments.find({ where: { itemTemplateId }, order: LATEST_FIRST });
  const [latest] = known;
  const standing = known.filter(({ active }) => active);
  const open = await connection.runQuery(READ_OPEN, [nowInSeconds(), itemTemplateId]);
  const items = open.filter(({ assignmentId }) => next || known.some(({ id }) => id === assignmentId));
  const replaced = [
    ...updateRows(ItemAssignment, standing, { persist: null, active: 0 }),
    ...updateRows(
      ItemResult,
      items.map((row) => ({ id: String(row.id) })),
      { assignmentId: next?.id ?? null },
    ),
  ];
  if (!next)
    return [
      ...replaced,
      ...(latest ? updateRow(ItemAssignment, { id: latest.id, updateTime: timeAfter(latest) }) : []),
    ];

  return [
    ...replaced,
    ...upsertRow(ItemAssignment, {
      ...columnsOf(next.assignment),
      id: next.id,
      itemTemplateId,
      persist: 1,
      active: 1,
      createTime: known.find(({ id }) => id === next.id)?.createTime ?? next.assignment.assignedTime,
      updateTime: timeAfter(latest, next.assignment.assignedTime),
    }),
    markRows(ItemAssignment.tableName, [next.id]),
  ];
}

/**
 * Assigns an item to somebody, or takes it from the person who has it. One that was somebody's in its list only goes back
 * to whoever has it in all lists. Gives the new assignment's id.
 */
export async function assignItem(
  connection: Connection,
  { itemResultId, itemTemplateId }: AssignedItem,
  assignment: NewAssignment | null,
): Promise<string | null> {
  await refuseGoneList(connection, itemResultId);
  const [current] = await connection.runQuery<CurrentAssignment>(READ_CURRENT, [itemResultId]);
  let id: string | null = null;
  let assigned: Batch;
  if (assignment?.isPermanent) {
    const item = await readItemOfAll(connection, itemTemplateId);
    id = idOf("assignment", item, assignment.locationId ?? "", assignment.assignedId);
    assigned = await assignForAll(connection, item, { id, assignment });
  } else if (assignment) {
    id = newId();
    assigned = assignOnce(id, itemResultId, assignment);
  } else if (current?.itemOfAll) {
    assigned = await assignForAll(connection, current.itemOfAll, null);
  } else {
    assigned = updateRow(ItemResult, { id: itemResultId, assignmentId: current?.standing ?? null });
  }
  await connection.executeSql(assigned);
  const assignments = connection.getRepository("ItemAssignment");
  await assignments.deactivateOrphanedAssignments();
  await assignments.save();
  return id;
}

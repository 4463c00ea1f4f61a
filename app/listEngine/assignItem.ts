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

const READ_CURRENT = `SELECT assignment.itemTemplateId, assignment.persist FROM ItemResult result
  JOIN ItemAssignment assignment ON assignment.id = result.assignmentId WHERE result.id = ?`;

/** Finds the open answers to an item in all lists of the location. */
const READ_OPEN = `SELECT result.id FROM ItemTemplate template
  JOIN ItemResult result ON result.itemTemplateId = template.id AND result.completionTime IS NULL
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
 * Says who has an item in all lists, in place of whoever had it. Older devices gave each such assignment an id of its
 * own, so there may be several. Those that end keep their time, and only the last word on the item has a new one.
 */
async function assignForAll(
  connection: Connection,
  itemTemplateId: string,
  next: { readonly id: string; readonly assignment: NewAssignment } | null,
): Promise<Batch> {
  const [assignments, results] = connection.getRepositories("ItemAssignment", "ItemResult");
  const known = await assignments.find({ where: { itemTemplateId }, order: LATEST_FIRST });
  const [latest] = known;
  const assignmentId = { in: known.map(({ id }) => id) };
  const assigned = await results.find({ where: { assignmentId }, select: ["id"] });
  const standing = known.filter(({ active }) => active);
  const ended = [
    ...updateRows(ItemResult, assigned, { assignmentId: null }),
    ...updateRows(ItemAssignment, standing, { persist: null, active: 0 }),
  ];
  if (!next)
    return [
      ...ended,
      ...(latest ? updateRow(ItemAssignment, { id: latest.id, updateTime: timeAfter(latest) }) : []),
    ];

  const open = await connection.runQuery(READ_OPEN, [itemTemplateId]);
  return [
    ...ended,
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
    ...updateRows(
      ItemResult,
      open.map((row) => ({ id: String(row.id) })),
      { assignmentId: next.id },
    ),
  ];
}

/**
 * Takes an item from the person who has it, and assigns it to somebody else or to nobody. Gives the new assignment's
 * id.
 */
export async function assignItem(
  connection: Connection,
  { itemResultId, itemTemplateId }: AssignedItem,
  assignment: NewAssignment | null,
): Promise<string | null> {
  await refuseGoneList(connection, itemResultId);
  const [current] = await connection.runQuery(READ_CURRENT, [itemResultId]);
  const released = current ? updateRow(ItemResult, { id: itemResultId, assignmentId: null }) : [];
  let id: string | null = null;
  let assigned: Batch;
  if (assignment?.isPermanent) {
    const item = await readItemOfAll(connection, itemTemplateId);
    id = idOf("assignment", item, assignment.locationId ?? "");
    assigned = await assignForAll(connection, item, { id, assignment });
  } else {
    id = assignment && newId();
    assigned = [
      ...(current?.persist ? await assignForAll(connection, String(current.itemTemplateId), null) : []),
      ...(id && assignment ? assignOnce(id, itemResultId, assignment) : []),
    ];
  }
  await connection.executeSql([...released, ...assigned]);
  const assignments = connection.getRepository("ItemAssignment");
  await assignments.deactivateOrphanedAssignments();
  await assignments.save();
  return id;
}

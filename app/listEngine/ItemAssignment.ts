/*
 * Prepares the database changes that assign items to people or end such assignments. The methods
 * only read for themselves and return their writes as a batch, so nothing changes until the caller
 * runs it. An item result points to its assignment, which is why each change touches both sides or
 * just that pointer.
 */
import { type Batch, dbManager, insertRows, updateRow, updateRows } from "../database";
import { ItemAssignment as ItemAssignmentTable, ItemResult } from "../database/entities/itemResults";

const idsOf = async (sql: string, value: string): Promise<readonly string[]> =>
  (await dbManager.runReadQuery(sql, [value])).map(({ id }) => String(id));

/**
 * Null takes the assignment away from these results.
 */
const assignTo = (assignmentId: string | null, itemResultIds: readonly string[]): Batch =>
  updateRows(
    ItemResult,
    itemResultIds.map((id) => ({ id })),
    { assignmentId },
  );

/** Who does an item: in one list only, or in every list that contains it. */
export const ItemAssignment = {
  // The join drops a result without an assignment, so that case gives null, just as an unknown id
  // does.
  async getByItemResultId(
    itemResultId: string,
  ): Promise<{ readonly id: string; readonly persist: number | null } | null> {
    const [row] = await dbManager.runReadQuery(
      `SELECT ItemAssignment.id, ItemAssignment.persist FROM ItemResult
        JOIN ItemAssignment ON ItemAssignment.id = ItemResult.assignmentId WHERE ItemResult.id = ?`,
      [itemResultId],
    );
    return row ? { id: String(row.id), persist: row.persist as number | null } : null;
  },

  async removePermanentAssignment(assignmentId: string): Promise<Batch> {
    // Completed results are included here, so none keeps pointing to the assignment that ends
    // below.
    const assigned = await idsOf("SELECT id FROM ItemResult WHERE assignmentId = ?", assignmentId);
    return [
      ...assignTo(null, assigned),
      ...updateRow(ItemAssignmentTable, { id: assignmentId, persist: null, active: 0 }),
    ];
  },

  /** The assignment itself ends once no answer has it any more. */
  removeTemporaryAssignment: (itemResultId: string): Batch => assignTo(null, [itemResultId]),

  async assignPermanently(
    id: string,
    assignerId: string | null,
    locationId: string | null,
    assignedTime: number,
    assignedId: string,
    itemTemplateId: string,
  ): Promise<Batch> {
    const [template] = await dbManager.runReadQuery("SELECT parentId FROM ItemTemplate WHERE id = ?", [
      itemTemplateId,
    ]);
    // Without the template its parent is unknown, so the batch is empty and nothing is assigned.
    if (!template) return [];
    const parentId = String(template.parentId);
    // Templates with the same parent count as one item. If two of them each have an open result,
    // both results are assigned; a completed one keeps what it had.
    const open = await idsOf(
      `SELECT ItemResult.id FROM ItemTemplate JOIN ItemResult ON ItemResult.itemTemplateId = ItemTemplate.id
        WHERE ItemTemplate.parentId = ? AND ItemResult.completionTime IS NULL`,
      parentId,
    );
    const times = { assignedTime, createTime: assignedTime, updateTime: assignedTime };
    // The new row stores the parent's id as `itemTemplateId`, not the id that was passed in. It is
    // inserted before the results that refer to it.
    return [
      ...insertRows(ItemAssignmentTable, [
        { id, assignerId, assignedId, locationId, itemTemplateId: parentId, persist: 1, ...times },
      ]),
      ...assignTo(id, open),
    ];
  },

  // Touches this one result only. The row gets neither `persist` nor a template, which sets it
  // apart from a permanent one, and no read is needed.
  assignTemporarily(
    id: string,
    assignerId: string | null,
    locationId: string | null,
    assignedTime: number,
    itemResultId: string,
    assignedId: string,
  ): Batch {
    const times = { assignedTime, createTime: assignedTime, updateTime: assignedTime };
    return [
      ...insertRows(ItemAssignmentTable, [{ id, assignerId, assignedId, locationId, ...times }]),
      ...assignTo(id, [itemResultId]),
    ];
  },
};

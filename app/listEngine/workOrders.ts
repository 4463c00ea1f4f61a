/*
 * Creates work orders from templates on this device and closes them. Creation reads the template,
 * its items and its active attributes first, builds all rows in memory and then writes them in a
 * single call, so a template that is absent or fails validation leaves nothing behind. Closing
 * reads the properties that are still open and writes them and the order with the same completion
 * time.
 */
import { nowInSeconds } from "../core/time";
import { newId } from "../core/uuid";
import { type Connection, insertRows, type RowOf, updateRow } from "../database";
import { ItemType } from "../database/entities/itemTemplates";
import { ListType } from "../database/entities/lists";
import {
  WorkOrderInstance,
  WorkOrderInstanceHasPropertyAttribute,
  WorkOrderInstanceProperty,
} from "../database/entities/workOrders";
import { getItemsToCreate } from "./creation/templateTree";
import { carryMark } from "./itemsBelow";
import { ListTemplate } from "./ListTemplate";

type WorkOrder = RowOf<typeof WorkOrderInstance>;

/** Headings and paragraphs get no property, since nobody answers them. */
const isToAnswer = ({ type }: { readonly type: number }) =>
  type !== ItemType.Subtitle && type !== ItemType.Text;

/** Creates a work order with a property for each item of its template. Null when the template isn't on this device. */
export async function createWorkOrder(
  connection: Connection,
  listId: string,
  values: Partial<WorkOrder>,
): Promise<WorkOrder | null> {
  const [templates, templateAttributes] = connection.getRepositories(
    "ListTemplate",
    "ListTemplateHasItemAttribute",
  );
  // The type is part of the search, so the id of a template of another type gives null too.
  const template = await templates.findOne({ where: { id: listId, listType: ListType.WorkOrder } });
  if (!template) return null;
  await ListTemplate.validateItemTemplates(listId);
  const items = await getItemsToCreate(listId);
  const attributes = await templateAttributes.find({ where: { listTemplateId: listId, active: 1 } });

  const id = newId();
  // One reading of the clock serves all rows, so the order and its properties carry equal times.
  const now = nowInSeconds();
  const times = { createTime: now, updateTime: now };
  // The order is its own parent and root, as it stands at the top level. With five items of which
  // one is a `Subtitle`, `incompleteCount` starts at 4. `values` comes last and replaces any
  // default, but the properties below link to the `id` made here, so it should not bring another.
  const order = WorkOrderInstance.create({
    id,
    listId,
    displayTime: now,
    parentId: id,
    rootListInstanceId: id,
    isTopLevel: 1,
    hideComplete: template.hideComplete,
    incompleteCount: items.filter(isToAnswer).length,
    lateCount: 0,
    onTimeCount: 0,
    unsweptCount: 0,
    unresolvedNoteCount: 0,
    useForScoring: 0,
    bump: 0,
    ...times,
    ...values,
  });
  // Each row is kept together with its attribute, because the attribute's own row needs the id
  // that the property gets here. An item without an active attribute has `undefined`.
  const properties = items.map(({ parentId, assignmentId, itemTemplateId, sortOrder }) => ({
    attribute: attributes.find(({ itemTemplateParentId }) => itemTemplateParentId === parentId),
    row: {
      id: newId(),
      assignmentId,
      itemTemplateId,
      sortOrder,
      listInstanceId: id,
      locationId: order.locationId,
      isDisplayed: 1,
      ...times,
    },
  }));
  // The order comes before its properties, and these before the attributes that refer to them.
  // Three items of which one has an attribute give one order, three properties and one attribute
  // row.
  await connection.executeSql([
    ...insertRows(WorkOrderInstance, [order]),
    ...insertRows(
      WorkOrderInstanceProperty,
      properties.map(({ row }) => row),
    ),
    ...insertRows(
      WorkOrderInstanceHasPropertyAttribute,
      properties.flatMap(({ attribute, row }) =>
        attribute ? [{ listInstanceId: id, itemResultId: row.id, type: attribute.type, ...times }] : [],
      ),
    ),
  ]);
  return order;
}

/** Closes a work order. Its open properties are marked as not applicable. */
export async function submitWorkOrder(
  connection: Connection,
  order: WorkOrder,
  personId: string | null,
): Promise<Pick<WorkOrder, "id" | "completionTime">> {
  // Another device has closed it first, and that stands.
  if (order.completionTime !== null) return order;
  const completionTime = nowInSeconds();
  const properties = connection.getRepository("WorkOrderInstanceProperty");
  const open = await properties.getIncompleteItems(order.id);
  await connection.executeSql([
    ...carryMark(
      WorkOrderInstanceProperty,
      open.map(({ id }) => id),
      { completionTime, personId },
    ),
    ...updateRow(WorkOrderInstance, { id: order.id, completionTime, submitPersonId: personId }),
  ]);
  // The `order` passed in is not changed, so the caller has to take the new time from this result.
  return { id: order.id, completionTime };
}

import { GraphQLError } from "graphql";
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { type Connection, saveTogether } from "../../database";
import { ItemType } from "../../database/entities/itemTemplates";
import { ListType } from "../../database/entities/lists";
import { getItemsToCreate, ListTemplate } from "../../listEngine";
import { enqueueMutation } from "../../listEngine/enqueueMutation";
import { getMutationResolver, type MutationContext, type MutationResolver, requireId } from "./mutation";
import { updateWorkOrderInstanceProperty } from "./workOrderProperty";

interface WorkOrderInput {
  readonly name?: string | null;
  readonly deadlineTimestamp?: number | null;
  readonly expireTimestamp?: number | null;
  readonly assignedPersonId?: string | null;
}

/** Headings and notes are there to be read. */
const isToAnswer = ({ type }: { readonly type: number }) =>
  type !== ItemType.Subtitle && type !== ItemType.Text;

const readPerson = (connection: Connection, id: string | null) =>
  id === null ? null : connection.getRepository("Person").findOne({ where: { id } });

const createWorkOrderInstance = getMutationResolver<
  WorkOrderInput & { readonly workOrderTemplateId: string }
>(async (input, { personId, locationId, companyId }, connection) => {
  const listId = requireId("WorkOrderTemplate", input.workOrderTemplateId);
  const assignedId = input.assignedPersonId ? requireId("Person", input.assignedPersonId) : null;
  const template = await connection
    .getRepository("ListTemplate")
    .findOne({ where: { id: listId, listType: ListType.WorkOrder } });
  if (!template) throw new GraphQLError("There is no such work-order template");
  await ListTemplate.validateItemTemplates(listId);
  const items = await getItemsToCreate(listId);
  const attributes = await connection
    .getRepository("ListTemplateHasItemAttribute")
    .find({ where: { listTemplateId: listId, active: 1 } });

  const [orders, properties, propertyAttributes] = connection.getRepositories(
    "WorkOrderInstance",
    "WorkOrderInstanceProperty",
    "WorkOrderInstanceHasPropertyAttribute",
  );
  const id = newId();
  const now = nowInSeconds();
  const times = { createTime: now, updateTime: now };
  const order = orders.create({
    id,
    locationId,
    companyId,
    listId,
    instanceTitle: input.name,
    deadline: input.deadlineTimestamp,
    expireTime: input.expireTimestamp,
    displayTime: now,
    assignedId,
    createPersonId: personId,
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
  });
  for (const item of items) {
    const property = properties.create({
      assignmentId: item.assignmentId,
      itemTemplateId: item.itemTemplateId,
      listInstanceId: id,
      locationId,
      sortOrder: item.sortOrder,
      isDisplayed: 1,
      ...times,
    });
    const attribute = attributes.find(({ itemTemplateParentId }) => itemTemplateParentId === item.parentId);
    if (attribute)
      propertyAttributes.create({
        listInstanceId: id,
        itemResultId: property.id,
        type: attribute.type,
        ...times,
      });
  }
  await saveTogether([orders, properties, propertyAttributes]);
  return { workOrderInstance: { ...order, assignedPerson: await readPerson(connection, assignedId) } };
});

const updateWorkOrderInstance = getMutationResolver<WorkOrderInput & { readonly id: string }>(
  async (input, _context, connection) => {
    const id = requireId("WorkOrderInstance", input.id);
    const orders = connection.getRepository("WorkOrderInstance");
    // What the input leaves out stays as it is.
    await orders.updateWhere({
      where: { id },
      changes: {
        instanceTitle: input.name,
        deadline: input.deadlineTimestamp,
        expireTime: input.expireTimestamp,
        assignedId: input.assignedPersonId && requireId("Person", input.assignedPersonId),
      },
    });
    await orders.save();
    const order = await orders.findOne({ where: { id } });
    if (!order) throw new GraphQLError("There is no such work order");
    return {
      workOrderInstance: { ...order, assignedPerson: await readPerson(connection, order.assignedId) },
    };
  },
);

/** Closes a work order. What is still open in it counts as not applicable. */
async function submitWorkOrderInstance(
  input: { readonly id: string },
  { personId }: MutationContext,
  connection: Connection,
) {
  const id = requireId("WorkOrderInstance", input.id);
  const [orders, properties] = connection.getRepositories("WorkOrderInstance", "WorkOrderInstanceProperty");
  const order = await orders.findOne({ where: { id } });
  if (!order) throw new GraphQLError("There is no such work order");
  // Closed on another device in the meantime: who closed it first stands.
  if (order.completionTime !== null) return { workOrderInstance: order };

  const completionTime = nowInSeconds();
  const open = await properties.getIncompleteItems(id);
  await properties.updateWhere({
    where: { id: { in: open.map((property) => property.id) } },
    changes: { isMarkedNA: 1, completionTime, personId, saverId: personId },
  });
  orders.update({ id, completionTime, submitPersonId: personId });
  await saveTogether([orders, properties]);
  return { workOrderInstance: { id, completionTime } };
}

const deleteWorkOrderInstances = getMutationResolver<{ readonly workOrderInstanceIds: readonly string[] }>(
  async (input, _context, connection) => {
    const ids = input.workOrderInstanceIds.map((id) => requireId("WorkOrderInstance", id));
    const orders = connection.getRepository("WorkOrderInstance");
    await orders.updateWhere({ where: { id: { in: ids } }, changes: { active: 0 } });
    await orders.save();
    return { workOrderInstances: ids.map((id) => ({ id, isActive: false })) };
  },
);

export const workOrderMutations = {
  createWorkOrderInstance,
  updateWorkOrderInstance,
  deleteWorkOrderInstances,
  submitWorkOrderInstance: getMutationResolver<{ readonly id: string }>((input, context, connection) =>
    enqueueMutation(submitWorkOrderInstance, input, context, connection),
  ),
  updateWorkOrderInstanceProperty,
} satisfies Record<string, MutationResolver>;

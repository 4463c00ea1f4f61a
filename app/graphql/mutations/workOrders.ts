/*
 * Creates, changes, closes and deletes work orders, and gathers these resolvers in one map with
 * the one for answers. Global ids from the input are turned into local ones first. Creating and
 * closing are left to the list engine, while updating and deleting write through the repository
 * and save there.
 */
import { GraphQLError } from "graphql";
import type { Connection, RowOf } from "../../database";
import type { WorkOrderInstance } from "../../database/entities/workOrders";
import { createWorkOrder, submitWorkOrder } from "../../listEngine";
import type {
  CreateWorkOrderInstanceInput,
  DeleteWorkOrderInstancesInput,
  SubmitWorkOrderInstanceInput,
  UpdateWorkOrderInstanceInput,
} from "../schema/inputs";
import {
  getMutationResolver,
  getQueuedMutationResolver,
  type MutationContext,
  type MutationResolvers,
  requireId,
} from "./mutation";
import { updateWorkOrderInstanceProperty } from "./workOrderProperty";

/**
 * Takes a global id and throws when no row has it, so callers get an order without checking for
 * null.
 */
async function readOrder(connection: Connection, globalId: string) {
  const id = requireId("WorkOrderInstance", globalId);
  const order = await connection.getRepository("WorkOrderInstance").findOne({ where: { id } });
  if (!order) throw new GraphQLError("There is no such work order");
  return order;
}

/**
 * The row holds only assignedId, so the person is read here for the reply. Without an id the
 * lookup is skipped and assignedPerson stays empty.
 */
const withPerson = async (connection: Connection, order: RowOf<typeof WorkOrderInstance>) => {
  const { assignedId: id } = order;
  const assignedPerson = id && (await connection.getRepository("Person").findOne({ where: { id } }));
  return { workOrderInstance: { ...order, assignedPerson } };
};

const createWorkOrderInstance = getMutationResolver<CreateWorkOrderInstanceInput>(
  async (input, { personId, locationId, companyId }, connection) => {
    const order = await createWorkOrder(
      connection,
      requireId("WorkOrderTemplate", input.workOrderTemplateId),
      {
        locationId,
        companyId,
        instanceTitle: input.name,
        deadline: input.deadlineTimestamp,
        expireTime: input.expireTimestamp,
        assignedId: input.assignedPersonId ? requireId("Person", input.assignedPersonId) : null,
        createPersonId: personId,
      },
    );
    if (!order) throw new GraphQLError("There is no such work-order template");
    return withPerson(connection, order);
  },
);

const updateWorkOrderInstance = getMutationResolver<UpdateWorkOrderInstanceInput>(
  async (input, _context, connection) => {
    const id = requireId("WorkOrderInstance", input.id);
    // The assigned person has three cases: undefined keeps the present one, null takes them away,
    // and a global id is turned into a local one.
    const orders = connection.getRepository("WorkOrderInstance");
    // Fields that the input leaves out stay as they are.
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
    // Read again because the reply also needs the fields that the input left out. An unknown id is
    // noticed only here, after an update that matched no row.
    return withPerson(connection, await readOrder(connection, input.id));
  },
);

/**
 * Wrapped in the map below, with the queued resolver that the property update uses too, so that
 * closing waits for an answer still being saved.
 */
const submitWorkOrderInstance = async (
  { id }: SubmitWorkOrderInstanceInput,
  { personId }: MutationContext,
  connection: Connection,
) => ({
  workOrderInstance: await submitWorkOrder(connection, await readOrder(connection, id), personId),
});

const deleteWorkOrderInstances = getMutationResolver<DeleteWorkOrderInstancesInput>(
  async (input, _context, connection) => {
    const ids = input.workOrderInstanceIds.map((id) => requireId("WorkOrderInstance", id));
    const orders = connection.getRepository("WorkOrderInstance");
    await orders.updateWhere({ where: { id: { in: ids } }, changes: { active: 0 } });
    await orders.save();
    // Built from the ids asked for and not from the rows changed, so an id without a row is
    // reported as inactive too.
    return { workOrderInstances: ids.map((id) => ({ id, isActive: false })) };
  },
);

export const workOrderMutations = {
  createWorkOrderInstance,
  updateWorkOrderInstance,
  deleteWorkOrderInstances,
  submitWorkOrderInstance: getQueuedMutationResolver(submitWorkOrderInstance),
  updateWorkOrderInstanceProperty,
} satisfies MutationResolvers;

/*
 * Resolvers that create, change, retry, delete and submit lists on top of the list engine. Ids
 * from the input are checked and turned into database ids first. Creating and retrying get a batch
 * back, run it through `dbManager` and then read the stored list by `batch.id`; updating and
 * deleting pass the connection on and leave the writing to the engine. Creation runs directly,
 * while the other four mutations go through the queue.
 */
import { GraphQLError } from "graphql";
import { type Connection, dbManager } from "../../database";
import {
  changeList,
  deleteList,
  ListInstance,
  ListTemplate,
  retryList,
  submitListItems,
} from "../../listEngine";
import type {
  CreateListInstanceInput,
  DeleteListInstanceInput,
  RetryListInstanceInput,
  UpdateListInstanceInput,
} from "../schema/inputs";
import {
  getMutationResolver,
  getQueuedMutationResolver,
  type MutationContext,
  type MutationResolvers,
  requireId,
} from "./mutation";

/**
 * A missing id must give null rather than an object without an id, so that the answer shows
 * nothing there.
 */
const record = (id: unknown) => (id ? { id } : null);

/** Reads a new list back, with all that screens select of it. */
export async function readNewList(connection: Connection, id: string) {
  const [lists, templates, people] = connection.getRepositories("ListInstance", "ListTemplate", "Person");
  const row = await lists.findOne({ where: { id } });
  if (!row) throw new GraphQLError("The new list could not be read");
  const template = row.listId ? await templates.findOne({ where: { id: row.listId } }) : null;
  // With `||` an empty title falls back as well: an `instanceTitle` of null or "" under a template
  // titled Opening gives the name Opening.
  return {
    ...row,
    name: row.instanceTitle || template?.title,
    location: record(row.locationId),
    listTemplate: record(row.listId),
    assignedPerson: row.assignedId && (await people.findOne({ where: { id: row.assignedId } })),
    createPerson: record(row.createPersonId),
    submitPerson: {},
  };
}

const createListInstance = getMutationResolver<CreateListInstanceInput>(
  async (input, _context, connection) => {
    const listTemplateId = requireId("ListTemplate", input.listTemplateId);
    const assignedId = input.assignedPersonId ? requireId("Person", input.assignedPersonId) : null;
    // Comes before validation and building, so an unknown template is refused before there is a
    // batch.
    if (!(await connection.getRepository("ListTemplate").exists({ id: listTemplateId })))
      throw new GraphQLError("There is no such template on this device");
    await ListTemplate.validateItemTemplates(listTemplateId);
    const batch = await ListInstance.createWithChildren({
      listTemplateId,
      instanceTitle: input.title,
      displayTimestamp: input.displayTimestamp,
      deadlineTimestamp: input.deadlineTimestamp,
      expireTimestamp: input.expireTimestamp,
      assignedId,
    });
    // The batch has to run before the read, because `readNewList` throws when it finds no row for
    // the id.
    await dbManager.runWriteQuery(batch);
    return { listInstance: await readNewList(connection, batch.id) };
  },
);

const retryListInstance = async (
  input: RetryListInstanceInput,
  context: MutationContext,
  connection: Connection,
) => {
  // A person named in the input takes precedence over the signed-in one; without either, the
  // engine receives null.
  const personId = input.retryPersonId ? requireId("Person", input.retryPersonId) : context.personId;
  const batch = await retryList(requireId("ListInstance", input.listInstanceId), personId);
  await dbManager.runWriteQuery(batch);
  return { listInstance: await readNewList(connection, batch.id) };
};

const updateListInstance = getQueuedMutationResolver<UpdateListInstanceInput>(
  async (input, _context, connection) => {
    const id = requireId("ListInstance", input.id);
    const assignedId = input.assignedPersonId ? requireId("Person", input.assignedPersonId) : null;
    const [lists, people] = connection.getRepositories("ListInstance", "Person");
    await changeList(connection, id, {
      instanceTitle: input.instanceTitle,
      deadline: input.deadlineTimestamp,
      expireTime: input.expireTimestamp,
      assignedId,
    });
    // Read after the change, so the answer carries the stored values.
    const row = await lists.findOne({ where: { id } });
    if (!row) throw new GraphQLError("There is no such list");
    return {
      listInstance: {
        ...row,
        assignedPerson: assignedId && (await people.findOne({ where: { id: assignedId } })),
      },
    };
  },
);

const deleteListInstance = getQueuedMutationResolver<DeleteListInstanceInput>(
  async (input, _context, connection) => {
    const id = requireId("ListInstance", input.id);
    await deleteList(connection, id);
    // The answer is built from the id alone, without reading the row again after the deletion.
    return { listInstance: { id, isActive: false } };
  },
);

export const listMutations = {
  createListInstance,
  updateListInstance,
  deleteListInstance,
  retryListInstance: getQueuedMutationResolver(retryListInstance),
  submitListItems: getQueuedMutationResolver(submitListItems),
} satisfies MutationResolvers;

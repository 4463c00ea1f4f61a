import { GraphQLError } from "graphql";
import { dbManager, type RowOf } from "../../database";
import type { ListInstance as ListInstanceTable } from "../../database/entities/lists";
import { ListInstance, ListTemplate, submitListItems, type SubmitListItemsInput } from "../../lists/engine";
import { getMutationResolver, type MutationResolver, requireId } from "./mutation";
import { enqueueMutation } from "./serializedMutationRunner";

interface CreateListInstanceInput {
  readonly listTemplateId: string;
  readonly title?: string | null;
  readonly displayTimestamp?: number | null;
  readonly deadlineTimestamp?: number | null;
  readonly expireTimestamp?: number | null;
  readonly assignedPersonId?: string | null;
}

interface UpdateListInstanceInput {
  readonly id: string;
  readonly instanceTitle?: string | null;
  readonly deadlineTimestamp?: number | null;
  readonly expireTimestamp?: number | null;
  readonly assignedPersonId?: string | null;
}

const record = (id: unknown) => (id ? { id } : null);

const createListInstance = getMutationResolver<CreateListInstanceInput>(
  async (input, _context, connection) => {
    const listTemplateId = requireId("ListTemplate", input.listTemplateId);
    const assignedId = input.assignedPersonId ? requireId("Person", input.assignedPersonId) : null;
    await ListTemplate.validateItemTemplates(listTemplateId);
    const batch = await ListInstance.createWithChildren({
      listTemplateId,
      instanceTitle: input.title,
      displayTimestamp: input.displayTimestamp,
      deadlineTimestamp: input.deadlineTimestamp,
      expireTimestamp: input.expireTimestamp,
      assignedId,
    });
    await dbManager.runWriteQuery(batch);
    const row = await connection.getRepository("ListInstance").findOne({ where: { id: batch.id } });
    if (!row) throw new GraphQLError("The new list could not be read");
    const scores = row.useForScoring ? await ListInstance.updateScoresForTree(row.id) : null;
    return {
      listInstance: {
        ...row,
        ...scores,
        location: record(row.locationId),
        listTemplate: record(row.listId),
        assignedPerson: record(row.assignedId),
        createPerson: record(row.createPersonId),
      },
    };
  },
);

const updateListInstance = getMutationResolver<UpdateListInstanceInput>(
  async (input, _context, connection) => {
    const id = requireId("ListInstance", input.id);
    const assignedId = input.assignedPersonId ? requireId("Person", input.assignedPersonId) : null;
    const [lists, people] = connection.getRepositories("ListInstance", "Person");
    const changes: Partial<RowOf<typeof ListInstanceTable>> = {
      instanceTitle: input.instanceTitle,
      deadline: input.deadlineTimestamp,
      expireTime: input.expireTimestamp,
      assignedId,
    };
    // What the input leaves out stays as it is.
    await lists.updateWhere({ changes, where: { id } });
    await lists.save();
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

const deleteListInstance = getMutationResolver<{ readonly id: string }>(
  async (input, _context, connection) => {
    const id = requireId("ListInstance", input.id);
    const lists = connection.getRepository("ListInstance");
    await lists.deleteWithChildren(id);
    await lists.save();
    return { listInstance: { id, isActive: false } };
  },
);

export const listMutations = {
  createListInstance,
  updateListInstance,
  deleteListInstance,
  submitListItems: getMutationResolver<SubmitListItemsInput>((input, context) =>
    enqueueMutation(submitListItems, input, context),
  ),
} satisfies Record<string, MutationResolver>;

/*
 * Turns a list that somebody builds into a batch of writes, either as a list of its own or as the
 * follow-up to an item result. Both ways pass through toOwnList, which checks the input and
 * unpacks the global ids. The batch must be run before readNewList, since that looks up the new
 * list by batch.id.
 */
import { GraphQLError } from "graphql";
import { type Connection, dbManager } from "../../database";
import { createOwnList, type OwnList, planFollowUp } from "../../listEngine";
import type {
  ConfigureFollowUpCorrectiveActionInput,
  CreateNewListFromScratchInput,
  ListBuilderInput,
} from "../schema/inputs";
import { readNewList } from "./lists";
import {
  getMutationResolver,
  getQueuedMutationResolver,
  type MutationContext,
  type MutationResolvers,
  requireId,
} from "./mutation";

const roleIdsOf = (roleIds: readonly string[] | null | undefined) =>
  (roleIds ?? []).map((id) => requireId("Role", id));

function toOwnList(builder: ListBuilderInput, authorId: string | null): OwnList {
  const { onlyMe, specificPerson, specificRoles } = builder.listRecipientData ?? {};
  const [person] = specificPerson ?? [];
  // A named person goes before onlyMe, and only the first one named counts.
  const assignedId = person ? requireId("Person", person) : onlyMe ? authorId : null;
  const roleIds = roleIdsOf(specificRoles);
  if (builder.items.length === 0) throw new GraphQLError("A list needs at least one item");
  // Without this check, onlyMe with no author would leave assignedId null, and with no roles
  // chosen isForAll would turn a private list into one for everybody.
  if (onlyMe && !authorId) throw new GraphQLError("Nobody is signed in whose list it could be");
  // A list without a title is called after its first item.
  const names = [builder.listTitle, ...builder.items.map(({ promptText }) => promptText)];
  // Names are trimmed before the choice, so a title of mere spaces is passed over: with prompts
  // null and " Mop " the list is called "Mop".
  return {
    title: names.map((name) => name?.trim()).find(Boolean) ?? "",
    displayTimestamp: builder.displayTimestamp ?? null,
    deadlineTimestamp: builder.deadlineTimestamp ?? null,
    expireTimestamp: builder.expireTimestamp ?? null,
    items: builder.items.map(({ type, promptText }) => ({ type, text: promptText ?? "" })),
    isForAll: assignedId === null && roleIds.length === 0,
    assignedId,
    roleIds,
    notifications: (builder.notifications ?? []).map(({ type, roleIds: notified, methods }) => ({
      type,
      roleIds: roleIdsOf(notified),
      methods: methods ?? [],
    })),
  };
}

const createNewListFromScratch = getMutationResolver<CreateNewListFromScratchInput>(
  async ({ listBuilder }, { personId }, connection) => {
    const batch = createOwnList(toOwnList(listBuilder, personId), personId);
    await dbManager.runWriteQuery(batch);
    return { listInstance: await readNewList(connection, batch.id) };
  },
);

async function configureFollowUp(
  { itemResultId, listData }: ConfigureFollowUpCorrectiveActionInput,
  { personId }: MutationContext,
  connection: Connection,
) {
  const batch = await planFollowUp(requireId("ItemResult", itemResultId), toOwnList(listData, personId));
  await dbManager.runWriteQuery(batch);
  return { listInstance: await readNewList(connection, batch.id) };
}

export const ownListMutations = {
  createNewListFromScratch,
  configureFollowUpCorrectiveAction: getQueuedMutationResolver(configureFollowUp),
} satisfies MutationResolvers;

import { GraphQLError } from "graphql";
import { type Connection, dbManager } from "../../database";
import { createOwnList, type OwnList, planFollowUp } from "../../listEngine";
import { readNewList } from "./lists";
import {
  getMutationResolver,
  getQueuedMutationResolver,
  type MutationContext,
  type MutationResolver,
  requireId,
} from "./mutation";

interface ListBuilder {
  readonly listTitle?: string | null;
  readonly displayTimestamp?: number | null;
  readonly deadlineTimestamp?: number | null;
  readonly expireTimestamp?: number | null;
  readonly items: readonly { readonly type: number; readonly promptText?: string | null }[];
  readonly listRecipientData?: {
    readonly onlyMe?: boolean | null;
    readonly specificPerson?: readonly string[] | null;
    readonly specificRoles?: readonly string[] | null;
  } | null;
  readonly notifications?:
    | readonly {
        readonly type: number;
        readonly roleIds?: readonly string[] | null;
        readonly methods?: readonly number[] | null;
      }[]
    | null;
}

const roleIdsOf = (roleIds: readonly string[] | null | undefined) =>
  (roleIds ?? []).map((id) => requireId("Role", id));

function toOwnList(builder: ListBuilder, authorId: string | null): OwnList {
  const { onlyMe, specificPerson, specificRoles } = builder.listRecipientData ?? {};
  const [person] = specificPerson ?? [];
  const assignedId = person ? requireId("Person", person) : onlyMe ? authorId : null;
  const roleIds = roleIdsOf(specificRoles);
  if (builder.items.length === 0) throw new GraphQLError("A list needs at least one item");
  if (onlyMe && !authorId) throw new GraphQLError("Nobody is signed in whose list it could be");
  // A list is called after what it begins with, unless somebody named it.
  const names = [builder.listTitle, ...builder.items.map(({ promptText }) => promptText)];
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

const createNewListFromScratch = getMutationResolver<{ readonly listBuilder: ListBuilder }>(
  async ({ listBuilder }, { personId }, connection) => {
    const batch = createOwnList(toOwnList(listBuilder, personId), personId);
    await dbManager.runWriteQuery(batch);
    return { listInstance: await readNewList(connection, batch.id) };
  },
);

interface FollowUpInput {
  readonly itemResultId: string;
  readonly listData: ListBuilder;
}

async function configureFollowUp(
  { itemResultId, listData }: FollowUpInput,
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
} satisfies Record<string, MutationResolver>;

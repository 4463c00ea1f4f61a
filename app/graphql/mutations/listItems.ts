import { GraphQLError } from "graphql";
import { getContextInfo } from "../../core/context";
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { dbManager, type SqlStatement } from "../../database";
import { ItemAssignment, updateItemResult, updateItemResults } from "../../listEngine";
import { enqueueMutation } from "../../listEngine/enqueueMutation";
import { enums } from "../types/enums";
import { getMutationResolver, type MutationResolver, requireId } from "./mutation";

const { REMOVE, TEMPORARY } = enums.AssignmentActionEnum;

interface AssignListItemInput {
  readonly resultId: string;
  readonly itemTemplateId: string;
  readonly selectedPersonId?: string | null;
  readonly assignerId?: string | null;
  readonly assignedTimestamp?: number | null;
  readonly assignmentConfig: { readonly assignmentAction: string };
}

type ItemResultsChange = Parameters<typeof updateItemResults>[0];
type ItemResultChange = Parameters<typeof updateItemResult>[0];

const assignListItem = getMutationResolver<AssignListItemInput>(async (input, context, connection) => {
  const itemResultId = requireId("ItemResult", input.resultId);
  const itemTemplateId = requireId("ItemTemplate", input.itemTemplateId);
  const action = input.assignmentConfig.assignmentAction;
  const statements: SqlStatement[] = [];

  const current = await ItemAssignment.getByItemResultId(itemResultId);
  if (current?.persist) statements.push(...(await ItemAssignment.removePermanentAssignment(current.id)));
  else if (current) statements.push(...ItemAssignment.removeTemporaryAssignment(itemResultId));

  let itemAssignment = null;
  if (action !== REMOVE) {
    const assignedId = requireId("Person", input.selectedPersonId ?? "");
    const assignerId = input.assignerId ? requireId("Person", input.assignerId) : context.personId;
    const assignedPerson = await connection.getRepository("Person").findOne({ where: { id: assignedId } });
    if (!assignedPerson) throw new GraphQLError("There is no such person");
    const id = newId();
    const time = input.assignedTimestamp ?? nowInSeconds();
    const isTemporary = action === TEMPORARY;
    const { locationId } = getContextInfo();
    statements.push(
      ...(isTemporary
        ? ItemAssignment.assignTemporarily(id, assignerId, locationId, time, itemResultId, assignedId)
        : await ItemAssignment.assignPermanently(
            id,
            assignerId,
            locationId,
            time,
            assignedId,
            itemTemplateId,
          )),
    );
    itemAssignment = { id, shouldPersist: !isTemporary, assignedPerson };
  }
  await dbManager.runWriteQuery(statements);

  // An assignment for one answer ends when that answer has another.
  const assignments = connection.getRepository("ItemAssignment");
  await assignments.deactivateOrphanedAssignments();
  await assignments.save();
  return {
    itemResult: {
      id: itemResultId,
      itemAssignment,
      itemTemplate: {
        id: itemTemplateId,
        itemAssignment: itemAssignment?.shouldPersist ? itemAssignment : null,
      },
    },
  };
});

export const listItemMutations = {
  assignListItem,
  updateListInstanceFromItemResultChange: getMutationResolver<ItemResultChange>(
    (input, context, connection) => enqueueMutation(updateItemResult, input, context, connection),
  ),
  updateListInstanceFromItemResultsChange: getMutationResolver<ItemResultsChange>(
    (input, context, connection) => enqueueMutation(updateItemResults, input, context, connection),
  ),
} satisfies Record<string, MutationResolver>;

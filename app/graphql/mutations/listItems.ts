/*
 * Assigns items of a list to people and passes changed answers to the list engine. An assignment
 * is resolved here, from decoding the ids to shaping the payload, while assignItem does the
 * writing. The two mutations for answers hand over to engine functions through the queued kind of
 * resolver.
 */
import { GraphQLError } from "graphql";
import { getContextInfo } from "../../core/context";
import { nowInSeconds } from "../../core/time";
import { assignItem, updateItemResult, updateItemResults } from "../../listEngine";
import type { AssignListItemInput } from "../schema/inputs";
import { enums } from "../types/enums";
import {
  getMutationResolver,
  getQueuedMutationResolver,
  type MutationResolvers,
  requireId,
} from "./mutation";

const { REMOVE, PERMANENT } = enums.AssignmentActionEnum;

const assignListItem = getMutationResolver<AssignListItemInput>(async (input, context, connection) => {
  const itemResultId = requireId("ItemResult", input.resultId);
  const itemTemplateId = requireId("ItemTemplate", input.itemTemplateId);
  const action = input.assignmentConfig.assignmentAction;
  const isPermanent = action === PERMANENT;
  // Removing needs no person; with any other action the input has to name one.
  const assignedId = action === REMOVE ? null : requireId("Person", input.selectedPersonId ?? "");
  const assignedPerson =
    assignedId && (await connection.getRepository("Person").findOne({ where: { id: assignedId } }));
  // Checked before assignItem, so an assignment to nobody changes nothing.
  if (assignedId && !assignedPerson) throw new GraphQLError("There is no such person");

  // Null in place of the details takes the assignment away. Without an assigner in the input, the
  // person of the context counts as the one who assigned.
  const id = await assignItem(
    connection,
    { itemResultId, itemTemplateId },
    assignedId
      ? {
          assignedId,
          assignerId: input.assignerId ? requireId("Person", input.assignerId) : context.personId,
          locationId: getContextInfo().locationId,
          assignedTime: input.assignedTimestamp ?? nowInSeconds(),
          isPermanent,
        }
      : null,
  );
  // A permanent assignment is also shown on the item's template; a temporary one appears on the
  // result alone.
  const itemAssignment = id && { id, shouldPersist: isPermanent, assignedPerson };
  return {
    itemResult: {
      id: itemResultId,
      itemAssignment,
      itemTemplate: { id: itemTemplateId, itemAssignment: isPermanent ? itemAssignment : null },
    },
  };
});

export const listItemMutations = {
  assignListItem,
  updateListInstanceFromItemResultChange: getQueuedMutationResolver(updateItemResult),
  updateListInstanceFromItemResultsChange: getQueuedMutationResolver(updateItemResults),
} satisfies MutationResolvers;

import { getId } from "../../core/globalId";
import { logLists } from "../../core/logging";
import { idOf } from "../../core/uuid";
import { dbManager, updateRow } from "../../database";
import { ListInstance as ListInstanceTable } from "../../database/entities/lists";
import { creates, type CreatingBatch } from "../creation/creates";
import { createWithChildren } from "../creation/createWithChildren";
import { createEmptyList } from "../creation/ownList";
import type { CorrectiveActionVariables } from "../items/correctiveActionVariables";
import { ListInstance } from "../ListInstance";
import { CORRECTIVE_ACTION_LIST_GENERATED } from "../logEvents";
import type { AnswerToCheck, Origin, RuleActionRow } from "./types";

/** Makes the list, with the deadline of the item's list. Null when the rule names none that is on this device. */
async function createList(
  id: string,
  { listInstanceId, itemTemplate }: AnswerToCheck,
  variables: CorrectiveActionVariables,
  { time, personId }: Origin,
): Promise<CreatingBatch | null> {
  if (variables.isFollowUp)
    return createEmptyList({
      id,
      time,
      personId,
      parentListInstanceId: listInstanceId,
      sourceItemTemplateParentId: itemTemplate.parentId,
    });
  const [found] = await dbManager.runReadQuery(
    `SELECT template.id, list.deadline, list.expireTime FROM ListInstance list, ListTemplate template
      WHERE list.id = ? AND template.id = ?`,
    [listInstanceId, getId(variables.listTemplateId)],
  );
  if (!found) return null;
  return createWithChildren({
    id,
    time,
    personId,
    listTemplateId: String(found.id),
    deadlineTimestamp: found.deadline as number | null,
    expireTimestamp: found.expireTime as number | null,
    isTopLevel: false,
    rootListInstanceId: listInstanceId,
  });
}

/**
 * Opens the list that a rule calls for. All its rows get ids that follow from the item, the rule and the attempt, so that
 * two devices which both open it write the same ones.
 */
export async function openAction(
  answer: AnswerToCheck,
  ruleAction: RuleActionRow,
  variables: CorrectiveActionVariables,
  origin: Origin,
): Promise<CreatingBatch | null> {
  const { itemResultId, raised } = answer;
  const attempt = raised.filter(({ ruleActionId }) => ruleActionId === ruleAction.id).length;
  const id = idOf("corrective action", itemResultId, ruleAction.id, attempt);
  const list = await createList(id, answer, variables, origin);
  if (!list) return null;
  logLists(CORRECTIVE_ACTION_LIST_GENERATED, { listInstanceId: id, ruleActionId: ruleAction.id });
  const link = { id: idOf(id, "link"), listInstanceId: id, itemResultId, ruleActionId: ruleAction.id };
  // The item shows the newest. So this one is later than the others, whatever clocks say.
  const newest = raised[0]?.createTime ?? 0;
  const isLater = newest < origin.time;
  return creates(id, [
    ...list,
    ...(isLater ? [] : updateRow(ListInstanceTable, { id, createTime: newest + 1 })),
    ...ListInstance.attachToItemResult(link, origin),
  ]);
}

/*
 * Turns one rule action of an item into the state of its corrective action. The action's JSON
 * settings are parsed first, then the last list raised for the item is judged by its progress
 * counts and the repeat type, and that status together with the required flag decides whether the
 * item blocks. Nothing is stored, so the result is only as fresh as the item passed in.
 */
import { CORRECTIVE_ACTION_STATUSES, type CorrectiveActionStatus, pendingStatuses } from "../constants";
import { type CorrectiveActionVariables, parseVariables, REPEAT_TYPE } from "./correctiveActionVariables";
import { isListEmpty, isPristine } from "./listProgress";
import type { ItemRuleAction, RuledItem } from "./types";

interface CorrectiveActionData extends CorrectiveActionVariables {
  readonly repeatType: keyof typeof REPEAT_TYPE;
  readonly ruleActionId: string | null | undefined;
  readonly isRequired: boolean;
}

/** The corrective action in a rule of the item, and how far it has come. */
export interface CorrectiveActionPayload {
  readonly isBlocking: boolean;
  readonly isRequired: boolean;
  readonly data: CorrectiveActionData;
  readonly status: CorrectiveActionStatus;
}

const { NONE, UNINITIALIZED, PENDING, COMPLETE } = CORRECTIVE_ACTION_STATUSES;

/** How far the item's last corrective action has come. `data` says whether the rule repeats. */
function getCorrectiveActionStatus(
  { correctiveActions }: Pick<RuledItem, "correctiveActions">,
  { isFollowUp, repeatType }: Pick<CorrectiveActionData, "isFollowUp" | "repeatType">,
): CorrectiveActionStatus {
  // Only the last entry counts. If it is null the status is NONE, even when earlier entries exist.
  const raised = correctiveActions?.at(-1);
  if (!raised) return NONE;
  // A follow-up is complete as soon as its list has any item, even if none of them is done, so
  // this must come before the checks of progress.
  if (isFollowUp) return isListEmpty(raised) ? UNINITIALIZED : COMPLETE;
  if (isPristine(raised)) return UNINITIALIZED;
  if (raised.completionTimestamp == null) return PENDING;
  // With ITEM, a finished action counts as none, so the item starts over. The other two types keep
  // it complete.
  return repeatType === REPEAT_TYPE.NONE || repeatType === REPEAT_TYPE.LIST ? COMPLETE : NONE;
}

const checkIsBlocking = (status: CorrectiveActionStatus, isRequired: boolean): boolean =>
  isRequired && pendingStatuses.includes(status);

/** Undefined when the rule names no list. */
export function getPayload(
  itemResult: RuledItem,
  { id, isRequired: required, variables }: ItemRuleAction,
): CorrectiveActionPayload | undefined {
  const { listTemplateId, repeatType, ruleConditions, isFollowUp, resultDouble } = parseVariables(variables);
  // A follow-up passes without a template, since people make its list themselves.
  if (!listTemplateId && !isFollowUp) return undefined;
  const isRequired = Boolean(required);
  // A missing repeat type becomes NONE here, before the status is worked out, so a finished action
  // of such a rule stays complete.
  const data: CorrectiveActionData = {
    listTemplateId,
    repeatType: repeatType ?? REPEAT_TYPE.NONE,
    ruleActionId: id,
    ruleConditions,
    isRequired,
    isFollowUp,
    resultDouble,
  };
  const status = getCorrectiveActionStatus(itemResult, data);
  return { isBlocking: checkIsBlocking(status, isRequired), isRequired, data, status };
}

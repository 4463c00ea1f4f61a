import { toGlobalId } from "../../app/core/globalId";
import type { RowOf } from "../../app/database";
import { type ItemTemplate, ItemType } from "../../app/database/entities";
import { getFlagConditions } from "../../app/database/repositories/ItemFlagRepository";
import { ACTIVE_ALERT } from "../../app/listEngine/correctiveActions/activeAlert";
import { ruleActionSql } from "../../app/listEngine/correctiveActions/raisedLists";
import { callsForCorrectiveAction } from "../../app/listEngine/items/correctiveActionTriggers";
import { parseVariables } from "../../app/listEngine/items/correctiveActionVariables";
import type { Row } from "../data/tables";
import { isDerived, readTemplate } from "./answerOrigin";
import type { Intake } from "./intake";

/**
 * Selects an item if it has points, shows others or is shown after them, or stands in a formula, or if the answer raises a
 * flag or is counted with those that do.
 */
const READ_TIED = `SELECT 1 FROM ItemTemplate item WHERE item.id = ?1 AND (
  EXISTS (SELECT 1 FROM ItemScore WHERE itemTemplateId = item.id AND active = 1 AND score <> 0)
  OR EXISTS (SELECT 1 FROM ItemTemplateConditionalDisplay
    WHERE item.parentId IN (conditionalItemTemplateParentId, displayItemTemplateParentId) AND active = 1)
  OR EXISTS (SELECT 1 FROM ItemResult result JOIN ItemTemplate other ON other.id = result.itemTemplateId
    WHERE result.listInstanceId = ?2 AND (instr(other.resultFormula, ?3)
      OR item.itemTemplateFlagConditionSetId IS NOT NULL AND other.itemTemplateAutoCompleteConditionId IS NOT NULL))
  OR EXISTS (SELECT 1 FROM ItemTemplateFlagCondition raises
    JOIN ItemTemplateFlagConditionHasItemFlag ON itemTemplateFlagConditionId = raises.id
    WHERE raises.itemTemplateFlagConditionSetId = item.itemTemplateFlagConditionSetId
      AND raises.condition IN (SELECT value FROM json_each(?4))))`;

/** Whether a sensor has measured the value, whose alert calls for the action, too, is known only later. */
const READ_RULE = ruleActionSql(
  `action.variables, EXISTS (${ACTIVE_ALERT}) AS isInAlert`,
  "(SELECT parentId FROM ItemTemplate WHERE id = ?1)",
);

/** Whether something else in the list follows from an answer, or it from another one. */
export function isTied(intake: Intake, answer: Row): boolean {
  const { itemTemplateId = null, listInstanceId = null } = answer;
  const template = readTemplate(intake, answer) as unknown as RowOf<typeof ItemTemplate>;
  if (template.type !== ItemType.SubList && isDerived(intake, answer)) return true;
  let situations: readonly number[] = [];
  if (answer.resultDouble != null) {
    const value = Number(answer.resultDouble);
    const [rule] = intake.database.query(READ_RULE, itemTemplateId, answer.completionTime ?? null);
    const variables = parseVariables(rule?.variables as string | null);
    if (rule && (rule.isInAlert === 1 || callsForCorrectiveAction(value, template, variables))) return true;
    situations = getFlagConditions(template, value);
  }
  const ids = [itemTemplateId, listInstanceId, toGlobalId("ItemTemplate", String(template.parentId))];
  return intake.database.query(READ_TIED, ...ids, JSON.stringify(situations)).length > 0;
}

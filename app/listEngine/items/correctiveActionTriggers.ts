import { checkValueIsInRange } from "../../core/numbers/range";
import type { RowOf } from "../../database";
import { ItemType, type ItemTemplate } from "../../database/entities/itemTemplates";
import { compare } from "../operators";
import type { CorrectiveActionVariables } from "./correctiveActionVariables";

type MeasuredItem = Pick<
  RowOf<typeof ItemTemplate>,
  "type" | "minVal" | "maxVal" | "minVal2" | "maxVal2" | "minVal3" | "maxVal3"
>;

/** The operators "EQUAL_TO" and "NOT_EQUAL_TO" treat a number and the same number as text as different. */
const isItemWillTriggerCorrectiveAction = (
  value: number,
  ruleValue: number | string,
  operator: string | null | undefined,
): boolean => compare(value, operator, ruleValue);

/** `condition` is "INSIDE" or "OUTSIDE". Other conditions, and ranges without any bound, never call for an action. */
function isRangeWillTriggerCorrectiveAction(
  value: number,
  min: number | null | undefined,
  max: number | null | undefined,
  condition: string | null | undefined,
): boolean {
  if (min == null && max == null) return false;
  const isInside = checkValueIsInRange(value, min ?? null, max ?? null);
  return (condition === "INSIDE" && isInside) || (condition === "OUTSIDE" && !isInside);
}

/** Whether a value calls for the rule's corrective action. The value and the bounds are in the item's unit. */
export function callsForCorrectiveAction(
  value: number,
  itemTemplate: MeasuredItem,
  { resultDouble, ruleConditions }: CorrectiveActionVariables,
): boolean {
  if (itemTemplate.type === ItemType.YesNo)
    return resultDouble == null || ruleConditions == null
      ? value === 0
      : isItemWillTriggerCorrectiveAction(value, resultDouble, ruleConditions.resultDouble);
  if (itemTemplate.type !== ItemType.Measurement) return false;
  const { minVal, maxVal, minVal2, maxVal2, minVal3, maxVal3 } = itemTemplate;
  return (
    isRangeWillTriggerCorrectiveAction(value, minVal, maxVal, ruleConditions?.range1) ||
    isRangeWillTriggerCorrectiveAction(value, minVal2, maxVal2, ruleConditions?.range2) ||
    isRangeWillTriggerCorrectiveAction(value, minVal3, maxVal3, ruleConditions?.range3)
  );
}

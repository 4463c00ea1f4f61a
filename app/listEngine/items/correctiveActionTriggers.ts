import { checkValueIsInRange } from "../../core/numbers/range";
import { compare } from "../operators";

/** The three ranges of a measurement, as screens query them. An open side is null. */
interface MeasurementRanges {
  readonly minValue?: number | null;
  readonly maxValue?: number | null;
  readonly minValue2?: number | null;
  readonly maxValue2?: number | null;
  readonly minValue3?: number | null;
  readonly maxValue3?: number | null;
}

/** The operators "EQUAL_TO" and "NOT_EQUAL_TO" treat a number and the same number as text as different. */
export const isItemWillTriggerCorrectiveAction = (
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

export const isMeasurementWillTriggerCorrectiveAction = (
  value: number,
  ranges: MeasurementRanges,
  [condition1, condition2, condition3]: readonly (string | null | undefined)[],
): boolean =>
  isRangeWillTriggerCorrectiveAction(value, ranges.minValue, ranges.maxValue, condition1) ||
  isRangeWillTriggerCorrectiveAction(value, ranges.minValue2, ranges.maxValue2, condition2) ||
  isRangeWillTriggerCorrectiveAction(value, ranges.minValue3, ranges.maxValue3, condition3);

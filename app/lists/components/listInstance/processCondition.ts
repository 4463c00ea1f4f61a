import type { IconName } from "../../../components";
import {
  WorkflowConditionOperatorTypes as Operator,
  WorkflowStateResolutionType,
} from "../../../listEngine/constants";

interface Condition {
  readonly resolutionType?: string | null;
  readonly operator?: string | null;
  readonly expectedResult?: number | null;
}

/** The condition that ends the present step of a process well, such as a temperature. */
export const getSuccessCondition = (conditions: readonly Condition[] | null | undefined): Condition | null =>
  conditions?.find(({ resolutionType }) => resolutionType === WorkflowStateResolutionType.Success) ?? null;

const ICONS: Readonly<Record<string, IconName>> = {
  [Operator.LessThan]: "arrow-down-thick",
  [Operator.LessThanOrEqualTo]: "arrow-down-thick",
  [Operator.GreaterThan]: "arrow-up-thick",
  [Operator.GreaterThanOrEqualTo]: "arrow-up-thick",
};

export const getConditionIcon = (operator: string | null | undefined): IconName | null =>
  ICONS[operator ?? ""] ?? null;

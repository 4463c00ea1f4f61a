import { enumOf } from "../../core/records/enumOf";

/** What happens to a rule when its corrective action is done: it repeats with the item, as a list, or not at all. */
export const REPEAT_TYPE = enumOf("ITEM", "LIST", "NONE");

/** The settings of a corrective action: JSON in `RuleAction.variables`. */
export interface CorrectiveActionVariables {
  /** Global id of the template of its list. A follow-up has none. */
  readonly listTemplateId?: string | null;
  readonly repeatType?: keyof typeof REPEAT_TYPE | null;
  /** People make the list themselves. */
  readonly isFollowUp?: boolean | null;
  /** For yes and no an operator, for measurements "INSIDE", "OUTSIDE" or "NA" of each range. */
  readonly ruleConditions?: {
    readonly resultDouble?: string | null;
    readonly range1?: string | null;
    readonly range2?: string | null;
    readonly range3?: string | null;
  } | null;
  /** What an answer to yes and no is compared with. */
  readonly resultDouble?: number | string | null;
}

/** Empty when the text is no JSON object. */
export function parseVariables(variables: string | null | undefined): CorrectiveActionVariables {
  try {
    const parsed: unknown = JSON.parse(variables ?? "{}");
    return typeof parsed === "object" && parsed !== null ? parsed : {};
  } catch {
    return {};
  }
}

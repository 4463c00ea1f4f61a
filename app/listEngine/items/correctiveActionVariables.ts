import { enumOf } from "../../core/records/enumOf";

/** What becomes of a rule once its corrective action is done: it starts over with the item, with the list, or never. */
export const REPEAT_TYPE = enumOf("ITEM", "LIST", "NONE");

/** What a rule's action says about the corrective action that it asks for: JSON in `RuleAction.variables`. */
export interface CorrectiveActionVariables {
  /** Global id of the list to do; a follow-up has none. */
  readonly listTemplateId?: string | null;
  readonly repeatType?: keyof typeof REPEAT_TYPE | null;
  /** The list is put together by whoever plans it. */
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

/** Of a text that is no record nothing is known. */
export function parseVariables(variables: string | null | undefined): CorrectiveActionVariables {
  try {
    const parsed: unknown = JSON.parse(variables ?? "{}");
    return typeof parsed === "object" && parsed !== null ? parsed : {};
  } catch {
    return {};
  }
}

import { nowInSeconds } from "../../../core/time";
import { ItemType } from "../../../database/entities/itemTemplates";

/** Within this time a person only corrects what they just tapped. */
const SECONDS_TO_CORRECT = 30;

export interface AuditFacts {
  readonly itemType: number | null;
  readonly resultTextOld: string | null;
  readonly resultDoubleOld: number | null;
  readonly resultStringOld: string | null;
  readonly resultIdOld: string | null;
  /** Absent, not empty, when the item had no values. */
  readonly resultIdsOld?: readonly string[];
  readonly systemRecordedOld: boolean;
  readonly itemUpdateTimeOld: number | null;
  readonly personIdOld: string | null;
  readonly hasCorrectiveActionToAudit: boolean;
  readonly resultDouble: number | null;
  readonly auditComment?: string | null;
}

/** No value at all. An empty list of values is one. */
export const isItemPristine = (values: readonly unknown[]): boolean =>
  values.every((value) => value == null || value === "");

/** Whether the answer that a change replaces goes on record. */
export function isItemAudit(personId: string | null, facts: AuditFacts): boolean {
  if (facts.itemType === ItemType.Stopwatch)
    return facts.resultDoubleOld !== null && facts.resultDouble === null;
  const { resultTextOld, resultDoubleOld, resultStringOld, resultIdOld, resultIdsOld, auditComment } = facts;
  if (
    isItemPristine([resultTextOld, resultDoubleOld, resultStringOld, resultIdOld, resultIdsOld, auditComment])
  )
    return false;
  if (facts.systemRecordedOld) return false;
  return (
    nowInSeconds() - (facts.itemUpdateTimeOld ?? 0) > SECONDS_TO_CORRECT ||
    personId !== facts.personIdOld ||
    facts.hasCorrectiveActionToAudit
  );
}

import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { type Batch, insertRows } from "../../database";
import { ItemAudit, ItemAuditHasPeripheral, ItemAuditValue } from "../../database/entities/itemResults";
import { ItemType } from "../../database/entities/itemTemplates";
import { isOpen, isPresent } from "../correctiveActions/raisedLists";
import type { ItemState } from "./readItemState";
import type { ChangeContext, ItemResultChange } from "./types";

/** A person who changes an answer this soon only corrects a tap, which isn't kept as an earlier answer. */
const SECONDS_TO_CORRECT = 30;

interface AuditFacts {
  readonly itemType: number | null;
  readonly resultTextOld: string | null;
  readonly resultDoubleOld: number | null;
  readonly resultStringOld: string | null;
  readonly resultIdOld: string | null;
  /** Undefined, and not an empty list, when the item had no values. */
  readonly resultIdsOld?: readonly string[];
  readonly systemRecordedOld: boolean;
  readonly itemUpdateTimeOld: number | null;
  readonly personIdOld: string | null;
  readonly hasCorrectiveActionToAudit: boolean;
  readonly resultDouble: number | null;
  readonly auditComment?: string | null;
}

/** Whether there is no value at all. An empty list counts as a value. */
const isItemPristine = (values: readonly unknown[]): boolean =>
  values.every((value) => value == null || value === "");

/** Whether the replaced answer is kept as an earlier one. */
function isItemAudit(personId: string | null, facts: AuditFacts): boolean {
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

/**
 * Whether the answer has to be kept for its corrective action: one that somebody has begun, or any that a temperature has
 * called for, since a second measurement doesn't make the food safe.
 */
const isKeptForAction = ({ itemTemplate, correctiveActions }: ItemState): boolean =>
  correctiveActions.some(
    (raised) =>
      isPresent(raised) &&
      (itemTemplate.type === ItemType.Measurement || raised.isBegun === 1 || !isOpen(raised)),
  );

/** Whether a change keeps the answer that it replaces. `resultDouble` is the item's number after the change. */
export const isChangeAudited = (
  state: ItemState,
  change: ItemResultChange,
  resultDouble: number | null,
  personId: string | null,
): boolean => {
  const { item, itemTemplate, values } = state;
  return isItemAudit(personId, {
    itemType: itemTemplate.type,
    resultTextOld: item.resultText,
    resultDoubleOld: item.resultDouble,
    resultStringOld: item.resultString,
    resultIdOld: item.resultId,
    ...(values.length > 0 && { resultIdsOld: values.flatMap(({ resultId }) => resultId ?? []) }),
    systemRecordedOld: Boolean(item.systemRecorded),
    itemUpdateTimeOld: item.updateTime,
    personIdOld: item.personId,
    hasCorrectiveActionToAudit: Boolean(change.correctActionListIntanceId) || isKeptForAction(state),
    resultDouble,
    auditComment: change.auditComment,
  });
};

/** Stores the replaced answer as an earlier one. */
export function recordAudit(
  { item, values, peripheralId }: ItemState,
  change: ItemResultChange,
  { personId, locationId }: ChangeContext,
  time: number,
): Batch {
  const id = newId();
  const times = { createTime: time, updateTime: time, active: 1 };
  return [
    ...insertRows(ItemAudit, [
      {
        id,
        auditPersonId: personId,
        auditComment: change.auditComment ?? null,
        personId: item.personId,
        saverId: item.saverId,
        listInstanceId: item.listInstanceId,
        locationId: item.locationId,
        sortOrder: item.sortOrder,
        isMarkedNA: item.isMarkedNA,
        completionTime: item.completionTime,
        assignmentId: item.assignmentId,
        itemTemplateId: item.itemTemplateId,
        resultId: item.resultId,
        resultDouble: item.resultDouble,
        resultText: item.resultText,
        resultString: item.resultString,
        ...times,
      },
    ]),
    ...insertRows(
      ItemAuditValue,
      values.map((value) => ({ id: newId(), itemAuditId: id, resultId: value.resultId, ...times })),
    ),
    ...insertRows(
      ItemAuditHasPeripheral,
      peripheralId === null
        ? []
        : [{ itemAuditId: id, peripheralId, locationId: locationId ?? null, ...times }],
    ),
  ];
}

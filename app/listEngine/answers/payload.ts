/*
 * Turns a changed item and the counts of its list into the objects that the schema answers with.
 * Both exported functions are plain mappings that read nothing from the database: the caller
 * passes a map of counts keyed by list instance id, and the entry of one list is picked from it.
 * They differ when the map has no such entry: the list inside an item result then reports null
 * counts, while the separate counts object reports 0.
 */
import { toGlobalId } from "../../core/globalId";
import { ItemType } from "../../database/entities/itemTemplates";
import type { RaisedList } from "../correctiveActions/types";
import type { CountsByList } from "../counts/recount";
import type { TemplateOfList } from "../ListTemplate";
import type { ChangedItem } from "./types";

/**
 * Without an id the whole record is null, not an object with an empty id.
 */
const record = (id: string | null | undefined) => (id ? { id } : null);

const correctiveAction = ({ id, completionTime, onTimeCount, lateCount, incompleteCount }: RaisedList) => ({
  id,
  completionTimestamp: completionTime,
  onTimeCount,
  lateCount,
  incompleteCount,
});

/** The changed item with the field names of the schema. */
export function resolveItemResult(
  item: ChangedItem,
  countsByListInstance: CountsByList,
  listTemplate: TemplateOfList | null,
) {
  const { itemTemplate, resultIdFromGlobal, resultIdsFromGlobal, correctiveActionList } = item;
  // Undefined if the map has no entry for this list; its update time then falls back to that of
  // the item.
  const counts = countsByListInstance[item.listInstanceId];
  // Null means that no ids were given, whereas an empty array stays an empty array.
  const chosen = resultIdsFromGlobal?.map((id) => ({ id })) ?? null;
  // A stored id does not tell what it names, so the type of the template picks the field. For an
  // Employee item with id p1, resultPerson is { id: p1 } and resultItemOption is null.
  const is = (type: number) => itemTemplate.type === type;
  // Absent values become explicit nulls or defaults. isDisplayed keeps three states: 0 gives
  // false, another number true, and a missing value null, so that unknown is not mistaken for
  // hidden.
  return {
    id: item.id,
    updateTimestamp: item.updateTime,
    completionTimestamp: item.completionTime ?? null,
    systemRecorded: item.systemRecorded ?? false,
    person: item.person ?? null,
    listInstance: {
      id: item.listInstanceId,
      updateTimestamp: counts?.updateTime ?? item.updateTime,
      lateCount: counts?.late ?? null,
      onTimeCount: counts?.onTime ?? null,
      incompleteCount: counts?.incomplete ?? null,
      unsweptCount: counts?.unswept ?? null,
      score: counts?.score ?? null,
      maxPossibleScore: counts?.maxPossibleScore ?? null,
      completionTimestamp: counts?.completionTime ?? null,
      listTemplate: listTemplate && { id: listTemplate.id, listType: listTemplate.listType },
    },
    resultDouble: item.resultDouble ?? null,
    resultText: item.resultText ?? null,
    isMarkedNA: item.isMarkedNA ?? false,
    resultCompanyFiles: item.resultCompanyFiles ?? [],
    // For a sub-list item, `resultId` names a list, so none of these applies.
    resultPerson: is(ItemType.Employee) ? record(resultIdFromGlobal) : null,
    resultItemOption: is(ItemType.MultipleChoice) ? record(resultIdFromGlobal) : null,
    resultItemOptions: is(ItemType.Assets) ? null : chosen,
    resultAssets: is(ItemType.Assets) ? chosen : null,
    peripheral: item.peripheralId ? { id: item.peripheralId, type: item.peripheralType } : null,
    itemResultHasItemFlags: item.itemResultHasItemFlags ?? [],
    itemTemplate: {
      id: itemTemplate.id,
      hasFlags: itemTemplate.itemTemplateFlagConditionSetId !== null,
    },
    correctiveActions: correctiveActionList ? [correctiveAction(correctiveActionList)] : [],
    auditCount: item.auditCount ?? 0,
    isDisplayed: item.isDisplayed == null ? null : item.isDisplayed !== 0,
  };
}

/**
 * The id is built from the type name and the list's id, since the counts have no id of their own.
 */
export function resolveListInstanceItemCounts(listInstanceId: string, countsByListInstance: CountsByList) {
  const counts = countsByListInstance[listInstanceId];
  return {
    id: toGlobalId("ListInstanceItemCounts", listInstanceId),
    blockedCount: counts?.blocked ?? 0,
    incompleteCount: counts?.incomplete ?? 0,
    unsweptCount: counts?.unswept ?? 0,
    pendingCount: counts?.pending ?? 0,
  };
}

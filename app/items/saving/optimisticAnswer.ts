import type { RecordProxy, RecordSourceProxy } from "relay-runtime";
import { getContextInfo } from "../../core/context";
import { nowInSeconds } from "../../core/time";
import { hasValue } from "../../listEngine/answers/fieldsBuilder";
import { ITEM_TYPES } from "../../listEngine/itemTypes";
import type { ItemChanges } from "./types";

/** A change of one item, with what the record store needs to show it before it is written. */
export interface ItemChange extends ItemChanges {
  readonly itemId: string;
  readonly itemType?: string | null;
}

const RESULT_FIELDS = ["resultDouble", "resultText"] as const;
const RESULT_LINKS = ["resultItemOption", "resultPerson", "resultCompanyFile"] as const;
const RESULT_LISTS = ["resultItemOptions", "resultAssets", "resultCompanyFiles"] as const;

/** The field's name in the record store. Items of work orders have other names. */
const fieldOf = (item: RecordProxy, field: string): string =>
  item.getType() === "WorkOrderInstanceProperty" ? field.replace("result", "property") : field;

function clearResult(item: RecordProxy): void {
  for (const field of [...RESULT_FIELDS, ...RESULT_LINKS]) item.setValue(null, fieldOf(item, field));
  for (const field of RESULT_LISTS) item.setLinkedRecords([], fieldOf(item, field));
}

/** Fields that link to the chosen record. Types that are missing here show their choice once it is written. */
const LINKS: Readonly<Record<string, string>> = {
  [ITEM_TYPES.EMPLOYEE]: "resultPerson",
  [ITEM_TYPES.MULTIPLE_CHOICE]: "resultItemOption",
};

let peripherals = 0;

function setAnswer(store: RecordSourceProxy, item: RecordProxy, change: ItemChange): void {
  const { resultDouble, resultText, resultId, resultIds, peripheral, thumbnailPath } = change;
  if (resultDouble != null) {
    item.setValue(resultDouble, fieldOf(item, "resultDouble"));
    if (!peripheral) return;
    const device = store.create(`client:newPeripheral${peripherals}`, "Peripheral");
    peripherals += 1;
    item.setLinkedRecord(device.setValue(peripheral.type, "type"), "peripheral");
  } else if (resultText) item.setValue(resultText, fieldOf(item, "resultText"));
  else if (resultId) {
    const link = LINKS[change.itemType ?? ""];
    const chosen = store.get(resultId);
    if (link && chosen && !change.forceMutation) item.setLinkedRecord(chosen, fieldOf(item, link));
  } else if (resultIds) {
    const chosen = resultIds.flatMap((id) => store.get(id) ?? []);
    const list = change.itemType === ITEM_TYPES.ASSETS ? "resultAssets" : "resultItemOptions";
    item.setLinkedRecords(chosen, fieldOf(item, list));
  } else if (thumbnailPath)
    item.getOrCreateLinkedRecord("resultCompanyFile", "CompanyFile").setValue(thumbnailPath, "fileURI");
  else if ("isMarkedNA" in change) clearResult(item);
}

/** Whether photos are added to an item of another type, or removed there. They don't change its answer. */
export const isBesideAnswer = ({ photos }: ItemChanges, itemType: string | null | undefined): boolean =>
  Boolean(photos && itemType && itemType !== ITEM_TYPES.PHOTO);

/** Shows an answer before it is written. When writing fails, Relay brings the old one back. */
export const userOptimisticUpdatersListItem =
  (change: ItemChange) =>
  (store: RecordSourceProxy): void => {
    const item = store.get(change.itemId);
    if (!item) return;
    if (isBesideAnswer(change, change.itemType)) return;
    setAnswer(store, item, change);
    // Any other change of an item marked as not applicable removes that mark.
    item.setValue(change.isMarkedNA ?? false, "isMarkedNA");
    // Null keeps the item open. Without a time it is completed now.
    const { completionTimestamp = nowInSeconds() } = change;
    item.setValue(completionTimestamp, "updateTimestamp");
    if (!hasValue(change)) {
      clearResult(item);
      item.setValue(null, "completionTimestamp").setValue(null, "person");
    } else if (!change.forceMutation) {
      item.setValue(completionTimestamp, "completionTimestamp");
      const person = store.get(change.personId ?? getContextInfo().personId ?? "");
      if (person) item.setLinkedRecord(person, "person");
    }
    if (change.auditComment != null)
      item.setValue(Number(item.getValue("auditCount") ?? 0) + 1, "auditCount");
  };

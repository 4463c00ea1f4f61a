/*
 * Runs the optimistic updater against a real Relay store in memory and compares the item's record
 * afterwards. Each row of the table starts from the same item, answered by another person and
 * marked as not applicable, and pairs one change with fields that must result. The time and the
 * person are set first, because the updater falls back to both when a change names neither.
 */
import { commitLocalUpdate, Environment, Network, RecordSource, Store } from "relay-runtime";
import { beforeEach, expect, test } from "vitest";
import { setContextInfo } from "../../core/context";
import { driveClock } from "../../testing/clock";
import { type ItemChange, userOptimisticUpdatersListItem } from "./optimisticAnswer";

const NOW = 1_700_000_000;
// The clock takes milliseconds, while the record's times are in seconds.
driveClock(NOW * 1000);
beforeEach(() => {
  setContextInfo({ personId: "me" });
});

/** The item in the record store after a change. */
const after = (change: Omit<ItemChange, "itemId">) => {
  const environment = new Environment({
    network: Network.create(async () => ({ data: {} })),
    store: new Store(new RecordSource()),
  });
  commitLocalUpdate(environment, (store) => {
    for (const id of ["me", "other", "option"]) store.create(id, "Person").setValue(id, "id");
    const item = store.create("item", "ItemResult");
    // These old values differ from the results that the table sets, so a field left alone can be
    // told from one written.
    item.setValue(3, "resultDouble").setValue("old", "resultText").setValue(1, "completionTimestamp");
    item.setValue(true, "isMarkedNA");
    const other = store.get("other");
    if (other) item.setLinkedRecord(other, "person");
  });
  commitLocalUpdate(environment, userOptimisticUpdatersListItem({ ...change, itemId: "item" }));
  // The store's source holds a link as an object with a __ref, so both links are turned into plain
  // ids for comparing.
  const { person, resultItemOption, ...item } = environment.getStore().getSource().get("item") ?? {};
  return { ...item, person: idOf(person), resultItemOption: idOf(resultItemOption) };
};
const idOf = (link: unknown) => (link as { readonly __ref?: string } | null | undefined)?.__ref ?? null;

const mine = { completionTimestamp: NOW, updateTimestamp: NOW, person: "me" };
const cleared = { resultDouble: null, resultText: null, completionTimestamp: null, person: null };

// Only the fields that a row names are compared. An empty auditComment still counts, since the
// updater tests for null: 0 + 1 = 1. With forceMutation the time 1 and the person "other" stay,
// because that branch is skipped.
test.each<[Omit<ItemChange, "itemId">, object]>([
  [{ resultDouble: 0 }, { ...mine, resultDouble: 0, isMarkedNA: false }],
  [{ resultText: "" }, cleared],
  [{}, { ...cleared, updateTimestamp: NOW, isMarkedNA: false }],
  [
    { resultId: "option", itemType: "MULTIPLE_CHOICE" },
    { ...mine, resultItemOption: "option" },
  ],
  [
    { resultId: "option", itemType: "PERSON" },
    { ...mine, resultItemOption: null },
  ],
  [{ resultIds: ["option"], itemType: "MULTIPLE_CHOICE" }, mine],
  [{ isMarkedNA: false }, { ...cleared, isMarkedNA: false }],
  [
    { resultDouble: null, isMarkedNA: true },
    { ...mine, resultDouble: null, isMarkedNA: true },
  ],
  [
    { resultDouble: 5, completionTimestamp: null },
    { resultDouble: 5, completionTimestamp: null, updateTimestamp: null, person: "me" },
  ],
  [
    { resultDouble: 5, forceMutation: true },
    { resultDouble: 5, completionTimestamp: 1, person: "other" },
  ],
  [{ resultDouble: 5, auditComment: "" }, { auditCount: 1 }],
  [{ photos: [{ photoPath: "new" }] }, mine],
  [
    { photos: [{ photoPath: "beside" }], itemType: "CHECKMARK" },
    { resultDouble: 3, completionTimestamp: 1, person: "other" },
  ],
])("%j", (change, item) => {
  expect(after(change)).toMatchObject(item);
});

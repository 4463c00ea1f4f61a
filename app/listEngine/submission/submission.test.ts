/*
 * Runs submissions against a database of the test location and reads the rows back, so that each
 * test covers the plan, the write and the counts together. A test adds a template, creates a list
 * from it, answers items by their names and submits. The clock stands on one known second, which
 * lets completion times be compared exactly. Actions for the store are gathered in an array that
 * starts empty before each test, and they show whether a submission has asked for a sync. Item
 * names must be unique among the lists a test has open, as answers are addressed by name alone.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { connectStore } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { ItemType } from "../../database/entities/itemTemplates";
import { driveClock } from "../../testing/clock";
import {
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  list,
  SubList,
} from "../../testing/lists.node";
import { context, leaveLocation, openLocation, PERSON } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { retryList } from "../creation/retryList";
import { ListTemplate } from "../ListTemplate";
import { submitListItems } from "./submitListItems";

/**
 * In seconds, as completion times are stored. The clock takes milliseconds, hence the factor of
 * 1000 below.
 */
const NOW = 1_800_000_000;
let dispatched: unknown[];

driveClock(NOW * 1000);
beforeEach(async () => {
  dispatched = [];
  connectStore({
    getState: () => ({}),
    dispatch: (action) => dispatched.push(action),
    onAction: () => () => {},
  });
  await openLocation();
});
afterEach(async () => {
  vi.restoreAllMocks();
  await leaveLocation();
});

/**
 * One item that is required by default and one that is not. With only "must" answered, a form is
 * complete and a checklist is not, which is the difference many tests below rest on.
 */
const items = [
  { name: "must", type: Checkmark },
  { name: "may", type: Checkmark, required: 0 },
];
const submit = (id: string, forceComplete = false) =>
  submitListItems({ listInstanceId: toGlobalId("ListInstance", id), forceComplete }, context);
/**
 * Reads every gathered action as a sync request, so an action without a payload would make this
 * throw.
 */
const syncs = () =>
  dispatched.map((action) => (action as { payload: { shouldSyncDown: boolean } }).payload.shouldSyncDown);

test("a form completes once nothing required is open; what is optional is skipped", async () => {
  const id = await createList(await addTemplate("form", items));
  await submit(id);
  expect(await list(id)).toMatchObject({ completionTime: null, submitPersonId: null });

  await answer("must", { resultDouble: 1 });
  // Answering alone does not sweep. The first submission swept nothing either, since a form sweeps
  // its items only when it completes.
  expect(await itemNamed("must")).toMatchObject({ swept: 0 });
  const payload = await submit(id);
  expect(await list(id)).toMatchObject({
    completionTime: NOW,
    submitPersonId: PERSON,
    incompleteCount: 0,
    unsweptCount: 0,
  });
  expect(await itemNamed("must")).toMatchObject({ resultDouble: 1, swept: 1, isMarkedNA: 0 });
  expect(await itemNamed("may")).toMatchObject({ isMarkedNA: 1, swept: 1, completionTime: NOW });
  expect(payload).toMatchObject({
    listInstance: {
      id,
      completionTimestamp: NOW,
      incompleteCount: 0,
      itemResults: [{ isSwept: true }, { isSwept: true }],
    },
    listInstanceItemCounts: { blockedCount: 0, incompleteCount: 0, pendingCount: 0 },
  });
  // One entry for two submissions: the first left the form open and asked for nothing. The value
  // is false because only a log also syncs down.
  expect(syncs()).toEqual([false]);
});

test("an optional answer that comes from another device during the submission is submitted, not skipped", async () => {
  const id = await createList(await addTemplate("form", items));
  await answer("must", { resultDouble: 1 });
  const received =
    "UPDATE ItemResult SET resultDouble = 1, completionTime = ?, personId = 'other' WHERE id = ?";
  // This check runs after the items were counted and before anything is written. An answer stored
  // here is therefore missing from the counts, and "may" is still planned as skipped. The check is
  // reached only if the list completes, so "must" has to be answered first.
  vi.spyOn(ListTemplate, "validateItemTemplatesOnSourceListTemplate").mockImplementationOnce(async () => {
    await dbManager.runWriteQuery(received, [NOW - 1, String((await itemNamed("may")).id)]);
  });
  await submit(id);
  expect(await list(id)).toMatchObject({ completionTime: NOW, unsweptCount: 0 });
  expect(await itemNamed("may")).toMatchObject({ resultDouble: 1, personId: "other", swept: 1 });
});

test("a checklist sweeps what is answered and completes with its last item", async () => {
  const id = await createList(await addTemplate("checklist", items, { hideComplete: 1 }));
  await answer("must", { resultDouble: 1 });
  await submit(id);
  expect(await itemNamed("must")).toMatchObject({ swept: 1 });
  // The optional item is still open, and a checklist counts it as incomplete: 1 instead of 0. A
  // form with the same answers would have completed.
  expect(await list(id)).toMatchObject({ completionTime: null, submitPersonId: null, unsweptCount: 0 });
  expect(syncs()).toEqual([]);
  await answer("may", { resultDouble: 1 });
  await submit(id);
  expect(await list(id)).toMatchObject({ completionTime: NOW, submitPersonId: PERSON });
});

test.each([
  ["form", { hideComplete: 0, changed: 1, completionTime: NOW }],
  ["checklist", { hideComplete: 1, changed: 0, completionTime: null }],
])(
  "an open %s stays one when the office changes its template",
  async (_, { hideComplete, changed, completionTime }) => {
    const template = await addTemplate("opening", items, { hideComplete });
    const id = await createList(template);
    await dbManager.runWriteQuery("UPDATE ListTemplate SET hideComplete = ? WHERE id = ?", [
      changed,
      template,
    ]);
    // With only the required item answered, the outcome depends on which setting is used: the
    // list's own completes the form and keeps the checklist open, the changed one of the template
    // would do the reverse.
    await answer("must", { resultDouble: 1 });
    const { listInstance } = await submit(id);
    expect(listInstance.shouldHideComplete).toBe(hideComplete === 1);
    expect(await list(id)).toMatchObject({ completionTime });
  },
);

test("a list that completes completes the lists below it, all in one step", async () => {
  await addTemplate("below", items);
  const above = await addTemplate("above", [
    { name: "section", type: SubList, subListTemplateId: idOf("below"), required: 0 },
    { name: "own", type: Checkmark },
  ]);
  const id = await createList(above);
  const belowId = String((await itemNamed("must")).listInstanceId);
  await answer("own", { resultDouble: 1 });

  // Lists are written from the lowest up, so the list below already has its completion time when
  // this trigger stops the one above. Finding null there afterwards proves the rollback.
  await dbManager.runWriteQuery(
    `CREATE TRIGGER full BEFORE UPDATE OF completionTime ON ListInstance WHEN new.id = '${id}'
      BEGIN SELECT RAISE(ABORT, 'disk full'); END`,
  );
  await expect(submit(id)).rejects.toThrow("disk full");
  expect(await list(belowId)).toMatchObject({ completionTime: null });
  await dbManager.runWriteQuery("DROP TRIGGER full");

  await submit(id);
  expect(await list(belowId)).toMatchObject({ completionTime: NOW, submitPersonId: PERSON });
  expect(await list(id)).toMatchObject({ completionTime: NOW, incompleteCount: 0 });
  // "must" is still open below, so that list completes only because the one above does. Its item
  // counts as skipped, not as done.
  expect(await itemNamed("section")).toMatchObject({ isMarkedNA: 1, swept: 1 });
});

test("a list does not end while a stopwatch runs below it", async () => {
  await addTemplate("below", [{ name: "oven", type: ItemType.Stopwatch, required: 0 }]);
  const id = await createList(
    await addTemplate("above", [
      { name: "section", type: SubList, subListTemplateId: idOf("below"), required: 0 },
    ]),
  );
  // A value without a completion time is what makes a stopwatch a running one. All items are
  // optional here, so nothing else could hold the submission back.
  await answer("oven", { resultDouble: NOW, itemCompletionTimestamp: null });
  await expect(submit(id)).rejects.toThrow("STOPWATCH_RUNS");
  expect(await itemNamed("oven")).toMatchObject({ resultDouble: NOW, completionTime: null });
  await answer("oven", { resultDouble: 1000 });
  await submit(id);
  expect(await itemNamed("oven")).toMatchObject({ resultDouble: 1000, isMarkedNA: 0, swept: 1 });
});

test("an attempt that was started over is not submitted with the list above", async () => {
  await addTemplate("below", [items[0]!]);
  const id = await createList(
    await addTemplate("above", [{ name: "section", type: SubList, subListTemplateId: idOf("below") }]),
  );
  // Taken before the retry, while only one list has an item of this name.
  const earlier = String((await itemNamed("must")).listInstanceId);
  await dbManager.runWriteQuery(await retryList(earlier, PERSON));
  await answer("must", { resultDouble: 1 });
  expect(await submit(id)).toMatchObject({ listInstanceItemCounts: { incompleteCount: 0, pendingCount: 0 } });
  // A completing list completes the open lists below it, so the missing time shows that the
  // earlier attempt was not among them.
  expect(await list(earlier)).toMatchObject({ active: 0, completionTime: null });
});

test("a list that is forced to complete leaves the lists above it as they are", async () => {
  await addTemplate("below", [{ name: "may", type: Checkmark, required: 0 }], { hideComplete: 1 });
  const above = await createList(
    await addTemplate("above", [{ name: "section", type: SubList, subListTemplateId: idOf("below") }]),
  );
  const belowId = String((await itemNamed("may")).listInstanceId);
  // Both rows are compared whole, so even a recount that touched the list above would show.
  const before = [await list(above), await itemNamed("section")];

  await submit(belowId, true);
  expect(await list(belowId)).toMatchObject({
    completionTime: NOW,
    submitPersonId: PERSON,
    incompleteCount: 0,
  });
  expect([await list(above), await itemNamed("section")]).toEqual(before);
  // The optional item was open, so the list is not complete by its counts. That is what decides on
  // a sync, not the forced completion.
  expect(syncs()).toEqual([]);
});

test("the last answer of a log submits it", async () => {
  const id = await createList(await addTemplate("cooling", items, { listType: "LOG" }));
  await answer("must", { resultDouble: 70 });
  expect(await list(id)).toMatchObject({ completionTime: null });
  // No call to submit follows: the answer itself does it, and its payload already carries the
  // completed list.
  const payload = await answer("may", { resultDouble: 41 });
  expect(await list(id)).toMatchObject({ completionTime: NOW, submitPersonId: PERSON });
  expect(payload.itemResults[0]?.listInstance).toMatchObject({ completionTimestamp: NOW, unsweptCount: 0 });
  expect(syncs()).toEqual([true]);
});

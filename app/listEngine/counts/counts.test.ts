/*
 * Checks how answers travel up through nested lists: completion, counts, scores and blocking by
 * corrective actions. Each test builds templates in a newly opened location, creates a list from
 * them, answers items by name and reads the stored rows back. The clock is driven from a fixed
 * moment, so completion times can be compared exactly. The last test compares the two ways of
 * counting a list, by ids and by numbers.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager, updateRow } from "../../database";
import { ListInstance as ListInstanceTable } from "../../database/entities/lists";
import { driveClock } from "../../testing/clock";
import {
  addRule,
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  list,
  SubList,
  Text,
  YesNo,
} from "../../testing/lists.node";
import { insert, leaveLocation, openLocation, PERSON } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { ListInstance } from "../ListInstance";
import { recountLists } from "./recount";

/**
 * Unix seconds, as the rows store them. The clock takes milliseconds, hence the factor below.
 */
const NOW = 1_800_000_000;

driveClock(NOW * 1000);
beforeEach(async () => {
  await openLocation();
});
afterEach(async () => {
  await leaveLocation();
});

/**
 * Nests three lists and returns the id of the outermost. Just "two" has scores, so the tree can
 * reach 0.3 at most, and the outer list counts a single item, as its note is text.
 */
async function threeLevels(): Promise<string> {
  await addTemplate("inner", [
    { name: "one", type: Checkmark },
    { name: "two", type: YesNo, scores: { 0: 0, 1: 0.3 } },
  ]);
  await addTemplate("middle", [{ name: "innerList", type: SubList, subListTemplateId: idOf("inner") }]);
  await addTemplate("outer", [
    { name: "middleList", type: SubList, subListTemplateId: idOf("middle") },
    { name: "note", type: Text },
  ]);
  return createList(idOf("outer"));
}

test("the last answer below completes every sub-list item above, and taking it back reopens them", async () => {
  const outer = await threeLevels();
  await answer("one", { resultDouble: 1 });
  expect(await itemNamed("innerList")).toMatchObject({ completionTime: null });
  await answer("two", { resultDouble: 1 });
  // A completed sub-list item holds the id of the list below it as its result.
  const inner = (await itemNamed("two")).listInstanceId;
  const done = { completionTime: NOW, personId: PERSON };
  expect(await itemNamed("innerList")).toMatchObject({ ...done, resultId: inner });
  expect(await itemNamed("middleList")).toMatchObject(done);
  // The outer list counts its own item, not the two answers at the bottom, so one is on time. The
  // score does come up from there.
  expect(await list(outer)).toMatchObject({
    incompleteCount: 0,
    onTimeCount: 1,
    score: 0.3,
    maxPossibleScore: 0.3,
  });

  // "two" is still answered, but one open item at the bottom is enough to reopen both levels and
  // clear who completed them.
  await answer("one", { resultDouble: null });
  const open = { completionTime: null, personId: null, resultId: null };
  expect(await itemNamed("innerList")).toMatchObject(open);
  expect(await itemNamed("middleList")).toMatchObject(open);
  expect(await list(outer)).toMatchObject({ incompleteCount: 1, onTimeCount: 0 });
});

test("a section that is there only to be read holds nothing up", async () => {
  await addTemplate("rules", [{ name: "wash", type: Text }]);
  const id = await createList(
    await addTemplate("day", [{ name: "section", type: SubList, subListTemplateId: idOf("rules") }]),
  );
  // Text asks for no answer, so nothing is open and the section is complete from the start. It is
  // marked as recorded by the system, and the list doesn't count as started.
  expect(await itemNamed("section")).toMatchObject({ completionTime: NOW, systemRecorded: 1 });
  expect(await list(id)).toMatchObject({ incompleteCount: 0, startTime: null });
});

test("an open required corrective action blocks its item and everything above", async () => {
  const outer = await threeLevels();
  await answer("one", { resultDouble: 1 });
  await addTemplate("repair", [{ name: "repaired", type: Checkmark }]);
  // The repair list is made and linked by hand before the answer is given, so the answer has to
  // find this one and not open another.
  const raised = await createList(idOf("repair"), { isTopLevel: false });
  await addRule("rule", ["two"], { listTemplateId: toGlobalId("ListTemplate", idOf("repair")) }, 1);
  await dbManager.runWriteQuery(
    ListInstance.attachToItemResult({
      listInstanceId: raised,
      itemResultId: String((await itemNamed("two")).id),
      ruleActionId: idOf("rule"),
    }),
  );
  const payload = await answer("two", { resultDouble: 0 });
  // Both items are answered, so none is incomplete, yet the blocked one keeps the sub-list item
  // above open.
  expect(payload.listInstanceItemCounts).toMatchObject({ blockedCount: 1, incompleteCount: 0 });
  expect(payload.itemResults[0]?.correctiveActions).toMatchObject([{ id: raised }]);
  expect(await itemNamed("innerList")).toMatchObject({ completionTime: null });

  // This writes to the table directly, so the lists above learn of it through the roll-up that
  // follows.
  await dbManager.runWriteQuery(updateRow(ListInstanceTable, { id: raised, completionTime: NOW }));
  await ListInstance.rollUpListData(raised, PERSON, NOW);
  expect(await itemNamed("innerList")).toMatchObject({ completionTime: NOW });
  expect(await list(outer)).toMatchObject({ incompleteCount: 0 });
  // The roll-up leaves the answer alone: unlike a sub-list item, this one doesn't get the id of
  // the list as its result.
  expect(await itemNamed("two")).toMatchObject({ resultId: null, resultDouble: 0 });
});

test("a tree can be scored anew, from below", async () => {
  const outer = await threeLevels();
  await answer("two", { resultDouble: 1 });
  // Changes the score from 0.3 to 2 behind the back of the lists, which keep their stored sums
  // until the tree is scored anew.
  await dbManager.runWriteQuery("UPDATE ItemScore SET score = 2 WHERE resultDouble = 1");
  const scores = { score: 2, maxPossibleScore: 2 };
  expect(await ListInstance.updateScoresForTree(outer)).toEqual(scores);
  expect(await list(outer)).toMatchObject(scores);
});

test("a list whose items are not on the device keeps its counts", async () => {
  // There are no item rows for this list, so counting them would turn 3 and 4 into 0.
  await insert("ListInstance", [{ id: idOf("old"), incompleteCount: 3, onTimeCount: 4 }]);
  await recountLists([idOf("old")]);
  expect(await list(idOf("old"))).toMatchObject({ incompleteCount: 3, onTimeCount: 4 });
});

test("the items of each count are those that it counts", async () => {
  const id = await createList(
    await addTemplate("mixed", [
      { name: "title", type: Text },
      { name: "must", type: Checkmark },
      { name: "may", type: Checkmark, required: 0 },
      { name: "hidden", type: Checkmark, shownWhen: [{ item: "must", value: "1" }] },
      { name: "done", type: Checkmark },
    ]),
  );
  await answer("done", { resultDouble: 1 });
  const counts = await ListInstance.getCounts({ listInstanceId: id });
  // Arrays are compared in order, so the names have to be given in the order of the template.
  const ids = async (...names: readonly string[]) => ({
    count: names.length,
    ids: await Promise.all(
      names.map(async (name) => toGlobalId("ItemResult", String((await itemNamed(name)).id))),
    ),
  });
  expect(counts).toMatchObject({
    ignored: await ids("title", "hidden"),
    incomplete: await ids("must", "may"),
    pending: await ids("must"),
    optional: await ids("may"),
    unswept: await ids("done"),
    readOnly: await ids("title"),
  });
  // The same categories as plain numbers: 2 ignored are "title" and "hidden", 2 incomplete are
  // "must" and "may".
  expect(await ListInstance.getCountsSQL(id)).toMatchObject({
    ignored: 2,
    incomplete: 2,
    pending: 1,
    unswept: 1,
    blocked: 0,
  });
});

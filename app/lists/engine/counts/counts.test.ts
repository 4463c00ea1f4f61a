import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../../core/globalId";
import { dbManager, type SqlRow } from "../../../database";
import { testClock } from "../../../platform/clock";
import { ListInstance } from "../ListInstance";
import {
  addTemplate,
  answer,
  Checkmark,
  context,
  createList,
  forgetMarks,
  idOf,
  insert,
  itemNamed,
  leaveLocation,
  list,
  marks,
  openLocation,
  PERSON,
  query,
  SubList,
  Text,
  YesNo,
} from "../testLocation.node";
import { recountLists, recountOpenLists } from "./recount";

const NOW = 1_800_000_000;
const FILE = `${idOf("loc")}.db`;
const OTHER_DEVICE = `${idOf("other")}.db`;

beforeEach(async () => {
  testClock.takeOver(NOW * 1000);
  await openLocation();
});
afterEach(async () => {
  await leaveLocation();
  testClock.release();
});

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
  const inner = (await itemNamed("two")).listInstanceId;
  const done = { completionTime: NOW, personId: PERSON };
  expect(await itemNamed("innerList")).toMatchObject({ ...done, resultId: inner });
  expect(await itemNamed("middleList")).toMatchObject(done);
  expect(await list(outer)).toMatchObject({
    incompleteCount: 0,
    onTimeCount: 1,
    score: 0.3,
    maxPossibleScore: 0.3,
  });

  await answer("one", { resultDouble: null });
  const open = { completionTime: null, personId: null, resultId: null };
  expect(await itemNamed("innerList")).toMatchObject(open);
  expect(await itemNamed("middleList")).toMatchObject(open);
  expect(await list(outer)).toMatchObject({ incompleteCount: 1, onTimeCount: 0 });
});

test("an open required corrective action blocks its item and everything above", async () => {
  const outer = await threeLevels();
  await answer("one", { resultDouble: 1 });
  await addTemplate("repair", [{ name: "repaired", type: Checkmark }]);
  const raised = await createList(idOf("repair"), { isTopLevel: false });
  await insert("RuleAction", [{ id: idOf("rule"), type: 0, required: 1, variables: "{}" }]);
  await dbManager.runWriteQuery(
    ListInstance.attachToItemResult({
      listInstanceId: raised,
      itemResultId: String((await itemNamed("two")).id),
      ruleActionId: idOf("rule"),
    }),
  );
  const payload = await answer("two", { resultDouble: 0 });
  expect(payload.listInstanceItemCounts).toMatchObject({ blockedCount: 1, incompleteCount: 0 });
  expect(payload.itemResults[0]?.correctiveActions).toMatchObject([{ id: raised }]);
  expect(await itemNamed("innerList")).toMatchObject({ completionTime: null });

  await dbManager.runWriteQuery(ListInstance.update({ id: raised, changes: { completionTime: NOW } }));
  await ListInstance.rollUpListData(raised, PERSON, NOW);
  expect(await itemNamed("innerList")).toMatchObject({ completionTime: NOW });
  expect(await list(outer)).toMatchObject({ incompleteCount: 0 });
  expect(await itemNamed("two")).toMatchObject({ resultId: null, resultDouble: 0 });
});

const TABLES = ["ListInstance", "ItemResult", "ItemResultSubListInstance"] as const;

/** What synchronisation brings to the other device: rows that have no mark there. */
async function sendItems(names: readonly string[]): Promise<() => Promise<void>> {
  const rows = await Promise.all(names.map(itemNamed));
  return async () => {
    for (const { id, resultDouble, completionTime, personId, updateTime } of rows)
      await dbManager.runWriteQuery(
        "UPDATE ItemResult SET resultDouble = ?, completionTime = ?, personId = ?, updateTime = ? WHERE id = ?",
        [resultDouble ?? null, completionTime ?? null, personId ?? null, updateTime ?? null, id ?? null],
      );
  };
}

const stored = async () => {
  const lists = await query(
    "SELECT id, incompleteCount, lateCount, onTimeCount, unsweptCount, score, maxPossibleScore FROM ListInstance ORDER BY id",
  );
  const items = await query(
    "SELECT id, completionTime, personId, resultId, resultDouble FROM ItemResult ORDER BY id",
  );
  return { lists, items };
};

test("two devices that answered different items agree after a recount, and then have nothing more to say", async () => {
  await threeLevels();
  const copy: Record<string, readonly SqlRow[]> = {};
  for (const table of TABLES) copy[table] = await query(`SELECT * FROM ${table}`);
  await answer("one", { resultDouble: 1 });
  const fromFirst = await sendItems(["one"]);

  await dbManager.useDB(OTHER_DEVICE);
  await openLocation(OTHER_DEVICE);
  await threeLevels();
  for (const table of TABLES) {
    await dbManager.runWriteQuery(`DELETE FROM ${table}`);
    await insert(table, copy[table] ?? []);
  }
  await answer("two", { resultDouble: 1 }, { ...context, personId: idOf("ben") });
  const fromSecond = await sendItems(["two"]);
  await fromFirst();
  const changed = String((await itemNamed("one")).listInstanceId);
  await recountLists([changed]);
  const second = await stored();
  await forgetMarks();
  await recountLists([changed]);
  await recountOpenLists();
  expect(await marks()).toEqual([]);
  await leaveLocation();

  await dbManager.useDB(FILE);
  await fromSecond();
  await recountLists([changed, changed]);
  expect(await stored()).toEqual(second);
  expect(await itemNamed("middleList")).toMatchObject({ completionTime: NOW });
});

test("a list whose items are not on the device keeps its counts", async () => {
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
  expect(await ListInstance.getCountsSQL(id)).toMatchObject({
    ignored: 2,
    incomplete: 2,
    pending: 1,
    unswept: 1,
    blocked: 0,
  });
});

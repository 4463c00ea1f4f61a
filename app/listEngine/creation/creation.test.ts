/*
 * Checks what a new list holds from the start: its results, sub-lists, carried-over values,
 * formulas and counts. Templates, saved values and toggles are stored before a list is created,
 * because creation reads them first and then prepares one batch from them. The clock is driven
 * from NOW, which is why expected rows carry that time. A location is opened before each test and
 * left after it, so counts over whole tables see the rows of that test alone.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { driveClock } from "../../testing/clock";
import {
  addTemplate,
  answer,
  Checkmark,
  createList,
  Formula,
  itemNamed,
  list,
  Measurement,
  SubList,
  Text,
  YesNo,
} from "../../testing/lists.node";
import { insert, leaveLocation, marks, openLocation, PERSON, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { ListInstance } from "../ListInstance";
import { ListTemplate } from "../ListTemplate";

const NOW = 1_800_000_000;

// The clock takes milliseconds, while the rows hold Unix seconds.
driveClock(NOW * 1000);
beforeEach(async () => {
  await openLocation();
});
afterEach(async () => {
  await leaveLocation();
});

const numberOf = async (table: string) => (await query(`SELECT count(*) AS count FROM ${table}`))[0]?.count;

test("a list has one result for each item of its template, in its order, and is marked whole", async () => {
  const template = await addTemplate(
    "opening",
    [
      { name: "read", type: Text },
      { name: "gas", type: Checkmark },
      { name: "hidden", type: Checkmark, shownWhen: [{ item: "gas", value: "1" }] },
    ],
    { hideComplete: 1 },
  );
  await insert("ItemAssignment", [
    { id: idOf("standing"), itemTemplateId: idOf("gas"), assignedId: PERSON, persist: 1 },
  ]);
  const id = await createList(template, {
    instanceTitle: "Today's",
    deadlineTimestamp: NOW + 60,
    assignedId: PERSON,
  });

  // Just one of the three items counts as incomplete: "hidden" is not displayed and "read" is a
  // Text, which leaves "gas".
  expect(await list(id)).toMatchObject({
    listId: template,
    instanceTitle: "Today's",
    deadline: NOW + 60,
    assignedId: PERSON,
    createPersonId: PERSON,
    createTime: NOW,
    hideComplete: 1,
    isTopLevel: 1,
    rootListInstanceId: id,
    incompleteCount: 1,
  });
  // A display condition makes "hidden" start with isDisplayed 0, and "gas" takes over the id of
  // its standing assignment.
  expect(
    await query(
      "SELECT itemTemplateId, isDisplayed, assignmentId, swept, createTime FROM ItemResult ORDER BY sortOrder",
    ),
  ).toEqual([
    { itemTemplateId: idOf("read"), isDisplayed: 1, assignmentId: null, swept: 0, createTime: NOW },
    {
      itemTemplateId: idOf("gas"),
      isDisplayed: 1,
      assignmentId: idOf("standing"),
      swept: 0,
      createTime: NOW,
    },
    { itemTemplateId: idOf("hidden"), isDisplayed: 0, assignmentId: null, swept: 0, createTime: NOW },
  ]);
  // ItemAssignment comes from the insert above. The link table is absent because this template has
  // no sub-list.
  expect(await marks()).toEqual(["ItemAssignment", "ItemResult", "ListInstance"]);
});

test("sub-lists come with it, down to the given depth, and a template never stands below itself", async () => {
  // Inner points back to outer, which closes a circle. planList knows the templates above each
  // item and plans "again" without a list, so the tree ends after outer, middle and inner.
  await addTemplate("inner", [
    { name: "leaf", type: Checkmark },
    { name: "again", type: SubList, subListTemplateId: idOf("outer") },
  ]);
  await addTemplate("middle", [{ name: "innerList", type: SubList, subListTemplateId: idOf("inner") }]);
  await addTemplate("outer", [{ name: "middleList", type: SubList, subListTemplateId: idOf("middle") }]);
  const id = await createList(idOf("outer"), { displayTimestamp: NOW + 5 });
  expect(
    await query(
      `SELECT list.listId, item.itemTemplateId, list.isTopLevel, list.displayTime FROM ItemResultSubListInstance link
        JOIN ListInstance list ON list.id = link.listInstanceId JOIN ItemResult item ON item.id = link.itemResultId
        WHERE list.rootListInstanceId = ? ORDER BY list.listId`,
      id,
    ),
  ).toEqual([
    { listId: idOf("inner"), itemTemplateId: idOf("innerList"), isTopLevel: 0, displayTime: NOW + 5 },
    { listId: idOf("middle"), itemTemplateId: idOf("middleList"), isTopLevel: 0, displayTime: NOW + 5 },
  ]);

  const before = await numberOf("ListInstance");
  // At depth 0 the plan stops before the first sub-list, so only the outer list is added: 3 lists
  // become 4.
  await dbManager.runWriteQuery(
    await ListInstance.createWithChildren({ listTemplateId: idOf("outer") }, { depth: 0 }),
  );
  expect(await numberOf("ListInstance")).toBe(Number(before) + 1);
});

test("the last value is carried over by its place; an item out of order takes its list with it", async () => {
  const sub = { type: SubList, subListTemplateId: idOf("fridge"), naType: 1 };
  await addTemplate("fridge", [{ name: "cold", type: Measurement, usePreviousResult: 1 }]);
  await addTemplate("walk", [
    { name: "left", ...sub },
    { name: "right", ...sub },
  ]);
  const place = (item: string) => [idOf("walk"), idOf(item)].join("/");
  // A place joins template and item ids from the top down, as planList does:
  // walk/right/fridge/cold.
  const cooler = { itemTemplatePath: `${place("right")}/${idOf("fridge")}/${idOf("cold")}`, active: 1 };
  await insert("FeatureToggle", [{ uniqueId: "OUT_OF_ORDER", activated: 1 }]);
  // For the cooler, 4.5 with updateTime 7 sorts after 9 with updateTime 6 and replaces it in the
  // map of latest rows. The null for "left" is a stored value that means out of order, unlike a
  // missing row, which leaves the item open.
  await insert("ItemTemplateSavedValue", [
    { id: idOf("s1"), itemTemplatePath: place("left"), lastRecordedValue: null, active: 1 },
    { id: idOf("s2"), ...cooler, lastRecordedValue: 4.5, updateTime: 7 },
    // Another device has stored an earlier value in a row of its own.
    { id: idOf("s3"), ...cooler, lastRecordedValue: 9, updateTime: 6 },
  ]);
  const id = await createList(idOf("walk"));
  // Climbs from each item through the link to the sub-list item above it. The items of walk itself
  // drop out, because no link leads to the top list.
  const cold = await query(
    `SELECT above.itemTemplateId AS below, item.resultDouble, item.completionTime, item.systemRecorded FROM ItemResult item
      JOIN ItemResultSubListInstance link ON link.listInstanceId = item.listInstanceId
      JOIN ItemResult above ON above.id = link.itemResultId ORDER BY above.sortOrder`,
  );
  expect(cold).toEqual([
    { below: idOf("left"), resultDouble: null, completionTime: NOW, systemRecorded: 1 },
    { below: idOf("right"), resultDouble: 4.5, completionTime: NOW, systemRecorded: 1 },
  ]);
  // Both items of walk count as done at once: "left" is out of order, and the list under "right"
  // has nothing open.
  expect(await list(id)).toMatchObject({ incompleteCount: 0, onTimeCount: 2, unsweptCount: 2 });
});

test("what was out of order and is measured again has to be measured in the next list too", async () => {
  await insert("FeatureToggle", [{ uniqueId: "OUT_OF_ORDER", activated: 1 }]);
  await addTemplate("fridge", [{ name: "cold", type: Measurement, naType: 1 }]);
  await addTemplate("walk", [
    { name: "oven", type: Measurement, naType: 1 },
    { name: "cooler", type: SubList, subListTemplateId: idOf("fridge"), naType: 1 },
  ]);
  const openItems = async () => {
    await createList(idOf("walk"));
    const items = await Promise.all(["oven", "cooler", "cold"].map(itemNamed));
    return items.map(({ completionTime }) => completionTime === null);
  };
  await openItems();
  await answer("oven", { isMarkedNA: true });
  await answer("cooler", { isMarkedNA: true });
  // Nobody marked "cold" itself; it follows "cooler", whose saved null puts the whole list below
  // out of order.
  expect(await openItems()).toEqual([false, false, false]);
  await answer("oven", { resultDouble: 180 });
  await answer("cold", { resultDouble: 4 });
  // The 180 and 4 must not be carried over, as these items lack usePreviousResult. An active saved
  // row would do just that, since naType alone makes creation look for one. Measuring "cold" also
  // puts "cooler" back in use.
  expect(await openItems()).toEqual([true, true, true]);
});

test("a formula over a value that is carried over has its result from the start", async () => {
  const weight = toGlobalId("ItemTemplate", idOf("weight"));
  await addTemplate("batch", [
    { name: "weight", type: Measurement, usePreviousResult: 1 },
    { name: "portion", type: Formula, resultFormula: `{${weight}} / 7` },
    { name: "constant", type: Formula, resultFormula: "7" },
  ]);
  await insert("ItemTemplateSavedValue", [
    {
      id: idOf("s"),
      itemTemplatePath: `${idOf("batch")}/${idOf("weight")}`,
      lastRecordedValue: 20,
      active: 1,
    },
  ]);
  await createList(idOf("batch"));
  // 20 / 7 is about 2.857, stored as 2.86.
  expect(await itemNamed("portion")).toMatchObject({
    resultDouble: 2.86,
    completionTime: NOW,
    systemRecorded: 1,
  });
  // This formula names no carried-over item, so answerFormulas leaves it open although it needs no
  // other answer.
  expect(await itemNamed("constant")).toMatchObject({ resultDouble: null, completionTime: null });
});

test("a tree of 300 items is one write, counted and scored", async () => {
  const items = (prefix: string, count: number) =>
    Array.from({ length: count }, (_, at) => ({
      name: `${prefix}${at}`,
      type: YesNo,
      scores: { 0: 0, 1: 5 },
    }));
  // The 300 items are 100 in c, and 99 questions with one sub-list item in each of b and a.
  await addTemplate("c", items("c", 100));
  await addTemplate("b", [...items("b", 99), { name: "toC", type: SubList, subListTemplateId: idOf("c") }]);
  await addTemplate("a", [...items("a", 99), { name: "toB", type: SubList, subListTemplateId: idOf("b") }]);
  const batch = await ListInstance.createWithChildren({ listTemplateId: idOf("a") });
  expect(batch.length).toBeLessThan(20);
  await dbManager.runWriteQuery(batch);
  expect(await numberOf("ItemResult")).toBe(300);
  // The 100 are a's own 99 questions and toB; items further down count in their own lists. The
  // score stays null while nothing is answered.
  expect(await list(batch.id)).toMatchObject({ incompleteCount: 100, score: null });
});

test("a template whose items did not come, there or below, makes no list", async () => {
  const whole = await addTemplate("whole", [{ name: "one", type: Checkmark }]);
  const empty = await addTemplate("empty", []);
  expect(await ListTemplate.hasMissingTemplates(whole)).toBe(false);
  await expect(ListTemplate.validateItemTemplates(empty.toUpperCase())).rejects.toThrow(
    "MISSING_ITEM_TEMPLATES",
  );
  // The edge makes "empty" reachable from "whole", which passed the check above on the strength of
  // its own item.
  await insert("ListTemplateEdge", [
    { id: idOf("e"), startListTemplateId: whole, endListTemplateId: empty, active: 1 },
  ]);
  await expect(ListTemplate.validateItemTemplates(whole)).rejects.toThrow("MISSING_ITEM_TEMPLATES");
  // A failed lookup becomes null here, which shows that no list with this item was made.
  expect(await itemNamed("one").catch(() => null)).toBeNull();
});

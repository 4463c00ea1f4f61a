/*
 * Tests the mutations for counted units, for resetting a prep list and for sales by running them
 * as GraphQL text against a location database. The data is inserted once for the whole file, and
 * the tests build on each other in order: the reset test expects the count of soup that the first
 * test created. Marks of changed rows are forgotten before each test, so a test sees those it
 * caused itself.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { stopClock } from "../../testing/clock";
import { forgetMarks, insert, leaveLocation, openLocation, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { writeMutation } from "../../testing/writeMutation";
import { executeLocal } from "../execution";

beforeAll(async () => {
  await openLocation();
  await insert("Device", [{ id: idOf("dev") }]);
  // Soup is the one label with a template, which lets the first test cover both ways of reading a
  // label back.
  await insert("DateCode", [
    { id: idOf("soup"), productName: "Soup", parentTemplateId: idOf("template") },
    { id: idOf("pie"), productName: "Pie" },
    { id: idOf("tea"), productName: "Tea" },
  ]);
  await insert("DateCodeTemplate", [{ id: idOf("template"), parentId: idOf("template"), template: "{}" }]);
  // Old is not active and has no formulas: resetting it changes nothing, and setting sales for all
  // passes it by.
  await insert("PrepList", [
    { id: idOf("grill"), name: "Grill", active: 1, salesRevenue: 5 },
    { id: idOf("cold"), name: "Cold", active: 1 },
    { id: idOf("old"), name: "Old", active: 0 },
  ]);
  // Pie is inserted after soup but has the lower sortOrder, so it must come first when the
  // formulas of grill are read.
  await insert("PrepListFormula", [
    { id: idOf("f1"), prepListId: idOf("grill"), dateCodeId: idOf("soup"), sortOrder: 2 },
    { id: idOf("f2"), prepListId: idOf("grill"), dateCodeId: idOf("pie"), sortOrder: 1, round: "up" },
    { id: idOf("f3"), prepListId: idOf("cold"), dateCodeId: idOf("tea") },
  ]);
  // Soup has no row, so counting it must create one. The row of pie is inactive, so counting pie
  // must make it active again.
  await insert("DateCodeOnHand", [
    { dateCodeId: idOf("pie"), unitsOnHand: 1, active: 0 },
    { dateCodeId: idOf("tea"), unitsOnHand: 9 },
  ]);
});
afterAll(leaveLocation);
beforeEach(() => forgetMarks());

/**
 * Gives the payload of the mutation or, if it failed, the first error message as a string, so a
 * test can compare either one directly.
 */
async function run(field: string, selection: string, input: object) {
  const { data, errors } = await executeLocal({
    text: writeMutation(`${field} { ${selection} }`).text,
    variables: { input },
    context: { personId: null, deviceId: idOf("dev") },
  });
  return errors ? errors[0]?.message : data?.[field];
}
const globalId = (type: string, name: string) => toGlobalId(type, idOf(name));
/**
 * One text for each mark, made of table and item id, in the order in which the marks were written.
 */
const marked = async () =>
  (await query("SELECT tableName || ' ' || itemId AS mark FROM DirtyEvent ORDER BY id")).map(
    ({ mark }) => mark,
  );

const count = (label: string, input: object) =>
  run("updateLabel", "label { id name unitsOnHand template { id data } }", {
    id: globalId("Label", label),
    ...input,
  });

test("counted units are kept for each label, with or without a template", async () => {
  const template = { id: globalId("LabelTemplate", "template"), data: "{}" };
  const locationId = globalId("Location", "loc");
  expect(await count("soup", { unitsOnHand: 2.5, locationId })).toEqual({
    label: { id: globalId("Label", "soup"), name: "Soup", unitsOnHand: 2.5, template },
  });
  expect(await count("pie", { unitsOnHand: 4 })).toEqual({
    label: { id: globalId("Label", "pie"), name: "Pie", unitsOnHand: 4, template: null },
  });
  // Pie was updated in place and now is active; soup was added with the location from its input,
  // while pie was counted without one.
  expect(await query("SELECT dateCodeId, unitsOnHand, active, locationId FROM DateCodeOnHand")).toEqual([
    { dateCodeId: idOf("pie"), unitsOnHand: 4, active: 1, locationId: null },
    { dateCodeId: idOf("tea"), unitsOnHand: 9, active: 1, locationId: null },
    { dateCodeId: idOf("soup"), unitsOnHand: 2.5, active: 1, locationId: idOf("loc") },
  ]);
  // A count is marked with the id of its label.
  expect(await marked()).toEqual([`DateCodeOnHand ${idOf("soup")}`, `DateCodeOnHand ${idOf("pie")}`]);
  expect(await count("nothing", { unitsOnHand: 1 })).toBe("There is no such label");
});

test("people see when food was last counted, also if it was as many as before", async () => {
  const time = stopClock();
  const findTime = async () => {
    const text = "query ($id: ID!) { label(id: $id) { countedTimestamp } }";
    const variables = { id: globalId("Label", "tea") };
    const { data } = await executeLocal({ text, variables, context: { personId: null, deviceId: null } });
    return data?.label;
  };
  // Tea already has 9 units, so what changes here is the time of the count and not the number.
  await count("tea", { unitsOnHand: 9 });
  expect(await findTime()).toEqual({ countedTimestamp: time.now() / 1000 });
  // One day in milliseconds, whereas countedTimestamp is in seconds.
  await time.advance(86_400_000);
  await count("tea", { unitsOnHand: 9 });
  expect(await findTime()).toEqual({ countedTimestamp: time.now() / 1000 });
});

test("starting over forgets what a prep list's labels had, and nothing else", async () => {
  const reset = (name: string) =>
    run("resetPrepList", "prepListFormulas { round label { name unitsOnHand } }", {
      prepListId: globalId("PrepList", name),
    });
  expect(await reset("grill")).toEqual({
    prepListFormulas: [
      { round: "up", label: { name: "Pie", unitsOnHand: null } },
      { round: null, label: { name: "Soup", unitsOnHand: null } },
    ],
  });
  // The 9 belongs to tea, which is in the other prep list.
  expect(await query("SELECT unitsOnHand FROM DateCodeOnHand WHERE unitsOnHand IS NOT NULL")).toEqual([
    { unitsOnHand: 9 },
  ]);
  // The rows of pie and soup, the latter created by the first test.
  expect(await marked()).toHaveLength(2);
  await forgetMarks();
  // Without formulas there are no labels to reset, so no row is changed or marked.
  expect(await reset("old")).toEqual({ prepListFormulas: [] });
  expect(await marked()).toEqual([]);
});

test("sales are set for one prep list or for all that are in use", async () => {
  const sell = (name: string, input: object) =>
    run("updatePrepListSales", "prepLists { id salesRevenue }", {
      id: globalId("PrepList", name),
      ...input,
    });
  const sold = (name: string, salesRevenue: number) => ({ id: globalId("PrepList", name), salesRevenue });
  expect(await sell("cold", { salesRevenue: 100 })).toEqual({ prepLists: [sold("cold", 100)] });
  // With updateAll the id does not choose the list: it names old, yet grill and cold are the ones
  // that change.
  expect(await sell("old", { salesRevenue: 7, updateAll: true })).toEqual({
    prepLists: [sold("grill", 7), sold("cold", 7)],
  });
  expect(await query("SELECT salesRevenue FROM PrepList WHERE id = ?", idOf("old"))).toEqual([
    { salesRevenue: null },
  ]);
});

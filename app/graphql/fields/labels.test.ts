import { afterAll, beforeAll, expect, test } from "vitest";
import { ALLERGY_LABEL_ID } from "../../core/equipment";
import { getId, toGlobalId } from "../../core/globalId";
import { setAppLanguage, SUPPORTED_LANGUAGES } from "../../core/languages";
import { nowInSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { insert, leaveLocation, openLocation } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { executeLocal } from "../execution";

const now = nowInSeconds();
const label = (name: string, category: string | null, more = {}) => ({
  id: idOf(name),
  productName: name,
  dateCodeCategoryId: category && idOf(category),
  parentTemplateId: idOf("date code"),
  ...more,
});
const version = (name: string, parent: string, more = {}) => ({
  id: idOf(name),
  name,
  parentId: idOf(parent),
  ...more,
});

/** Ana has the role "cook"; Ben had it. */
beforeAll(async () => {
  await openLocation();
  await insert("PersonHasGroup", [
    { id: idOf("1"), personId: idOf("ana"), groupId: idOf("cook") },
    { id: idOf("2"), personId: idOf("ben"), groupId: idOf("cook"), active: 0 },
  ]);
  await insert("DateCodeCategory", [
    { id: idOf("cold"), name: "Cold" },
    { id: idOf("meat"), name: "Meat" },
    { id: idOf("old"), name: "Old", active: 0 },
    { id: idOf("utility"), name: "Utility Labels" },
  ]);
  const times = { createTime: now, updateTime: now };
  await insert("DateCodeCategoryHasGroup", [
    { id: idOf("1"), dateCodeCategoryId: idOf("meat"), groupId: idOf("cook"), ...times },
    { id: idOf("2"), dateCodeCategoryId: idOf("cold"), groupId: idOf("bar"), active: 0, ...times },
  ]);
  await insert("DateCode", [
    label("beef", "meat"),
    label("Chef's soup", "cold"),
    label("Apples", "cold"),
    label("gone", "cold", { active: 0 }),
    label("untitled", null, { parentTemplateId: idOf("withdrawn") }),
  ]);
  await insert("DateCodeHasCategory", [
    { id: idOf("1"), dateCodeId: idOf("Apples"), dateCodeCategoryId: idOf("utility"), active: 1 },
  ]);
  await insert("DateCodeTemplate", [
    version("date code 1", "date code", { active: 0 }),
    version("date code 2", "date code"),
    version("withdrawn", "withdrawn", { active: 0 }),
    { id: "wrapped-name-template", parentId: "wrapped-name-template", name: "Utility" },
  ]);
  await insert("DateCodeBatch", [
    { id: idOf("set-up"), name: "Chef's set-up", categoryId: idOf("cold"), active: 1 },
    { id: idOf("closed"), name: "Closed", active: 0 },
    { id: idOf("roasts"), name: "Roasts", categoryId: idOf("meat"), active: 1 },
  ]);
  await insert("DateCodeBatchHasDateCode", [
    { batchId: idOf("set-up"), dateCodeId: idOf("Chef's soup"), printOrder: 2 },
    { batchId: idOf("set-up"), dateCodeId: idOf("untitled"), printOrder: 1 },
    { batchId: idOf("closed"), dateCodeId: idOf("Apples") },
  ]);
  await insert("DateCodeLabel", [
    { dateCodeId: idOf("beef"), startPersonId: idOf("ana"), startTime: now - 10 },
    { dateCodeId: idOf("beef"), startPersonId: idOf("ana"), startTime: now - 1000 },
    { dateCodeId: idOf("beef"), startTime: now - 10 },
    { dateCodeId: idOf("Chef's soup"), startPersonId: idOf("ana"), startTime: now - 10 },
  ]);
  await insert("PrepList", [{ id: idOf("grill"), name: "Grill", active: 1 }]);
  await insert("PrepListFormula", [
    { id: idOf("f1"), prepListId: idOf("grill"), dateCodeId: idOf("untitled"), sortOrder: 2 },
    { id: idOf("f2"), prepListId: idOf("grill"), dateCodeId: idOf("beef"), sortOrder: 1 },
    { id: idOf("f3"), prepListId: idOf("grill"), dateCodeId: idOf("gone"), sortOrder: 3 },
  ]);
});
afterAll(leaveLocation);

async function ask(text: string, variables = {}, person: string | null = "ana") {
  const { data, errors } = await executeLocal({
    text,
    variables,
    context: { personId: person && idOf(person) },
  });
  expect(errors).toBeUndefined();
  return data ?? {};
}
const names = (rows: unknown) => (rows as readonly { readonly name: string }[]).map(({ name }) => name);
const globalId = (type: string, name: string) => toGlobalId(type, idOf(name));

const LABELS = `query($filter: LabelsFilter, $order: LabelsOrder, $first: Int) {
  labels(filter: $filter, order: $order, first: $first) { name } }`;
const byName = { productName: "asc" };

test.each([
  ["ana", {}, ["Apples", "beef", "Chef's soup", "untitled"]],
  // Whoever lacks the role doesn't find labels of its category, by searching neither.
  ["ben", {}, ["Apples", "Chef's soup", "untitled"]],
  [null, { productName: "e" }, ["Apples", "Chef's soup", "untitled"]],
  [null, { labelIds: [globalId("Label", "beef")] }, ["beef"]],
  [
    "ana",
    { restrictByCategoryRole: true, personRoleIds: [idOf("bar")] },
    ["Apples", "Chef's soup", "untitled"],
  ],
  ["ana", { labelCategoryIds: [globalId("LabelCategory", "meat")] }, ["beef"]],
  ["ana", { labelCategoryIds: [globalId("LabelCategory", "utility")] }, ["Apples"]],
  ["ana", { labelCategoryIds: [] }, []],
  ["ana", { labelCategoryIds: ["nothing"] }, []],
  ["ana", { productName: "CHEF’S" }, ["Chef's soup"]],
  ["ana", { productName: "%" }, []],
  ["ana", { excludeLabelsInBatches: true }, ["Apples", "beef"]],
])("%s finds with %o the labels %o", async (person, filter, expected) => {
  const { labels } = await ask(LABELS, { filter, order: byName }, person);
  expect(names(labels)).toEqual(expected);
});

test("the labels that are printed most come first", async () => {
  const order = { ...byName, frequentlyPrinted: "desc" };
  const { labels } = await ask(LABELS, { order, first: 3 });
  expect(names(labels)).toEqual(["beef", "Chef's soup", "Apples"]);
});

test("counts the prints of a person since a time", async () => {
  const { label } = await ask(
    `query($id: ID, $ana: ID, $after: Float) { label(id: $id) {
      nobodyAsked: printCount
      both: printCount(personId: $ana, afterTimestamp: $after)
      withoutTime: printCount(personId: $ana)
      withoutPerson: printCount(afterTimestamp: $after)
      noPerson: printCount(personId: "ana", afterTimestamp: $after) } }`,
    { id: globalId("Label", "beef"), ana: globalId("Person", "ana"), after: now - 60 },
  );
  expect(label).toEqual({ nobodyAsked: null, both: 1, withoutTime: 0, withoutPerson: 1, noPerson: 0 });
});

test("a label without an active template is there only while nobody asks for the template", async () => {
  const text = `query($full: Boolean!) {
    labelCategories(order: { name: "asc" }) { name labels { name template @include(if: $full) { name } } }
    labelBatches { name labels { name template @include(if: $full) { name } } }
    prepListFormulas { label { name template @include(if: $full) { name } } }
  }`;
  const cold = { name: "Cold", labels: [{ name: "Apples" }, { name: "Chef's soup" }] };
  expect(await ask(text, { full: false }, null)).toEqual({
    labelCategories: [cold, { name: "Utility Labels", labels: [] }],
    labelBatches: [
      { name: "Chef's set-up", labels: [{ name: "untitled" }, { name: "Chef's soup" }] },
      { name: "Closed", labels: [{ name: "Apples" }] },
    ],
    prepListFormulas: [{ label: { name: "beef" } }, { label: { name: "untitled" } }, { label: null }],
  });
  const template = { name: "date code 2" };
  expect(await ask(text, { full: true }, null)).toEqual({
    labelCategories: [
      { name: "Cold", labels: cold.labels.map((found) => ({ ...found, template })) },
      { name: "Utility Labels", labels: [] },
    ],
    labelBatches: [
      { name: "Chef's set-up", labels: [{ name: "Chef's soup", template }] },
      { name: "Closed", labels: [{ name: "Apples", template }] },
    ],
    prepListFormulas: [{ label: { name: "beef", template } }],
  });
});

test.each([
  ["ana", {}, ["Cold", "Meat", "Utility Labels"]],
  ["ben", {}, ["Cold", "Utility Labels"]],
  [null, { ids: [] }, ["Cold", "Utility Labels"]],
  ["ana", { ids: [globalId("LabelCategory", "meat")] }, ["Meat"]],
  ["ana", { productName: "soup" }, ["Cold"]],
  [null, { isShareAll: false, productName: "beef" }, ["Meat"]],
  [null, { isShareAll: false, productName: "soup" }, []],
])("%s sees with %o the categories %o", async (person, filter, expected) => {
  const text = `query($filter: LabelCategoriesFilter) {
    labelCategories(filter: $filter, order: { name: "ASC" }) { name } }`;
  expect(names((await ask(text, { filter }, person)).labelCategories)).toEqual(expected);
});

test.each([
  ["ana", null, ["Chef's set-up", "Closed", "Roasts"]],
  ["ana", { search: "  " }, ["Chef's set-up", "Roasts"]],
  ["ben", { search: "  " }, ["Chef's set-up"]],
  [null, { search: "roast" }, []],
  [null, { search: "chef’s" }, ["Chef's set-up"]],
  ["ana", { categoryIds: [] }, []],
])("%s finds with %o the batches %o", async (person, filter, expected) => {
  const text = "query($filter: LabelBatchesFilter) { labelBatches(filter: $filter) { name } }";
  expect(names((await ask(text, { filter }, person)).labelBatches)).toEqual(expected);
});

test("templates come without those that the application writes itself", async () => {
  const { labelTemplates, labelTemplate } = await ask(
    `{ labelTemplates { name } labelTemplate(id: "wrapped-name-template") { name } }`,
  );
  expect(names(labelTemplates)).toEqual(["date code 2"]);
  expect(labelTemplate).toEqual({ name: "Utility" });
});

test("our own labels are found by the names that people read, and by the English ones", async () => {
  await insert("DateCode", [{ ...label("Allergy Alert", "meat"), id: getId(ALLERGY_LABEL_ID) ?? "" }]);
  const find = async (productName: string) => {
    const { labels } = await ask(LABELS, { filter: { productName }, order: byName });
    const { labelCategories } = await ask(
      "query($filter: LabelCategoriesFilter) { labelCategories(filter: $filter) { name } }",
      { filter: { productName, isShareAll: false } },
      null,
    );
    return [...names(labels), ...names(labelCategories)];
  };
  const found = ["Allergy Alert", "Meat"];
  for (const { code } of Object.values(SUPPORTED_LANGUAGES)) {
    await setAppLanguage(code);
    const searches = [t("Allergy Alert").toLowerCase(), "allergy"];
    expect([code, ...(await Promise.all(searches.map(find)))]).toEqual([code, found, found]);
  }
  await setAppLanguage("es");
  expect(await find("alergia")).toEqual(found);
  await setAppLanguage("en");
  expect(await find("alergia")).toEqual([]);
});

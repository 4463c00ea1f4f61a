/*
 * Runs GraphQL queries against a small made-up location and checks which folders, documents and
 * help pages come back. All tests share the rows given to locationWith and only read them, so a
 * changed row can alter the result of several tables below. Most rows are there to be left out by
 * one rule, such as an inactive link or a folder that no role opens.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { locationWith } from "../../testing/locationWith.node";

const [COOKS, BAR] = ["c", "b"].map((digit) => digit.repeat(32)) as [string, string];
/**
 * The title repeats the id, so a search for a title can be read off the ids. What is in more comes
 * last and therefore wins over shareAll: 0.
 */
const folder = (id: string, categoryId: string, more: object = {}) => ({
  id,
  title: id,
  categoryId,
  shareAll: 0,
  ...more,
});

/**
 * "old menu" is shared with all but inactive, and the only role link of "cash" is inactive.
 * Hollandaise is active in "sauces" but not in "allergens", and the sortOrder of the sauces runs
 * against the order in which they are listed here.
 */
const { query } = locationWith({
  InformationCategory: ["safety", "recipes", "books"].map((id) => ({ id, name: id, active: 1 })),
  InformationSubcategory: [
    folder("allergens", "safety", { shareAll: 1 }),
    folder("incidents", "safety"),
    folder("sauces", "recipes"),
    folder("drinks", "recipes"),
    folder("old menu", "recipes", { active: 0, shareAll: 1 }),
    folder("cash", "books"),
  ],
  InformationSubcategoryHasGroup: [
    { id: "1", informationId: "sauces", groupId: COOKS, active: 1 },
    { id: "2", informationId: "drinks", groupId: BAR, active: 1 },
    { id: "3", informationId: "cash", groupId: COOKS, active: 0 },
  ],
  File: ["Hollandaise", "Béchamel", "Nut list"].map((name) => ({ id: name, name, active: 1, downloaded: 7 })),
  InformationFile: [
    { informationId: "sauces", fileId: "Hollandaise", sortOrder: 2 },
    { informationId: "sauces", fileId: "Béchamel", sortOrder: 1 },
    { informationId: "allergens", fileId: "Nut list", sortOrder: 1 },
    { informationId: "allergens", fileId: "Hollandaise", active: 0 },
  ],
  SupportArticle: [
    { id: "PRINTER_SETUP", locale: "en", tags: "printer,wifi" },
    { id: "PRINTER_SETUP", locale: "de", tags: "printer,wifi" },
    { id: "PRINTERS", locale: "en", tags: "printers" },
  ],
});

/**
 * A JSON array of strings is also a valid GraphQL list, so it can be put into the query text as it
 * is.
 */
const roles = (...ids: readonly string[]) => JSON.stringify(ids.map((id) => toGlobalId("Role", id)));
const names = (found: unknown) => (found as { name: string }[]).map(({ name }) => name);

// "books" never shows, since "cash" is neither shared nor has an active role. With no roles
// "recipes" stays with an empty list: its inactive "old menu" is shared, which is enough for the
// category but not for the list inside it. Without a filter the inner list isn't narrowed by role,
// so "incidents" is there too.
test.each([
  ["", { recipes: ["drinks", "sauces"], safety: ["allergens", "incidents"] }],
  [`(filter: { roleIds: [] })`, { recipes: [], safety: ["allergens"] }],
  [`(filter: { roleIds: ${roles(COOKS)} })`, { recipes: ["sauces"], safety: ["allergens"] }],
  [`(filter: { roleIds: ${roles(COOKS, BAR)} })`, { recipes: ["drinks", "sauces"], safety: ["allergens"] }],
])("categories%s show %o", async (filter, expected) => {
  const { informationCategories } = await query(
    `{ informationCategories${filter} { name subcategories${filter} { name } } }`,
  );
  const categories = informationCategories as { name: string; subcategories: unknown }[];
  // Keyed by name, the categories may come in any order, while the folders in each must be sorted
  // by title.
  expect(Object.fromEntries(categories.map((one) => [one.name, names(one.subcategories)]))).toEqual(expected);
});

// Without roles only shared folders count, so "holland" finds nothing until the cooks' role or
// isShareAll: false lets "sauces" in. "safety" is the name of a category, "list nut" has the words
// of "Nut list" turned round, and "%" stands for itself.
test.each([
  ["", ["allergens"]],
  [`roleIds: ${roles(COOKS)}`, ["allergens", "sauces"]],
  [`roleIds: ${roles(COOKS)}, search: "holland"`, ["sauces"]],
  [`search: "holland"`, []],
  [`isShareAll: false, search: "holland"`, ["sauces"]],
  [`search: "safety"`, ["allergens"]],
  [`search: "list nut"`, ["allergens"]],
  [`search: "%"`, []],
  [`informationCategoryId: "recipes"`, []],
])("subcategories with { %s } are %o", async (filter, expected) => {
  const { informationSubcategories } = await query(
    `{ informationSubcategories(filter: { ${filter} }) { name } }`,
  );
  expect(names(informationSubcategories)).toEqual(expected);
});

test("documents come in the order of their folder", async () => {
  const id = toGlobalId("InformationSubcategory", "sauces");
  expect(
    await query(
      `{ informationSubcategory(id: "${id}") { files { name } } none: informationSubcategory(id: "x") { id } }`,
    ),
  ).toEqual({
    informationSubcategory: { files: [{ name: "Béchamel" }, { name: "Hollandaise" }] },
    none: null,
  });
});

// An article needs all the tags asked for, and "printer" must not find "printers". "PRINTERS"
// sorts before "PRINTER_SETUP" because "S" comes before "_" in character order.
test.each([
  ["", ["PRINTERS en", "PRINTER_SETUP de", "PRINTER_SETUP en"]],
  [`(filter: { tags: ["printer"] })`, ["PRINTER_SETUP de", "PRINTER_SETUP en"]],
  [`(filter: { tags: ["wifi", "printers"] })`, []],
  [`(filter: { supportArticleIds: ["PRINTERS"] })`, ["PRINTERS en"]],
])("help pages%s are %o", async (filter, expected) => {
  const { supportArticles } = await query(`{ supportArticles${filter} { id locale } }`);
  const found = supportArticles as { id: string; locale: string }[];
  expect(found.map(({ id, locale }) => `${id} ${locale}`).toSorted()).toEqual(expected);
});

test("a file tells when its present version came", async () => {
  const id = toGlobalId("CompanyFile", "Nut list");
  const { companyFile } = await query(`{ companyFile(id: "${id}") { downloadTimestamp } }`);
  expect(companyFile).toEqual({ downloadTimestamp: 7 });
});

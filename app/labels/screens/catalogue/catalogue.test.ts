/*
 * Checks the catalogue's plain functions without rendering anything: the order of categories, the
 * variables of the grid's query, the grouping of search results and the treatment of colours. The
 * cases in the two tables name just what differs from the defaults, which are merged in before the
 * call.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../../core/globalId";
import { checkIsLowContrast, correctColor } from "../../components/card/colors";
import { toSections } from "./findProducts";
import { getGridVariables } from "./gridVariables";
import { FREQUENTLY_PRINTED_ID, organizeLabelCategories } from "./labelCategories";

const names = (categories: readonly { readonly name?: string | null }[]) =>
  categories.map(({ name }) => name);

// Only the exact name "Utility Labels" is moved to the end or hidden; "utility labels" keeps its
// place after "Cold". Without a list there is nothing at all, not even the frequently printed
// category.
test.each([
  [{}, ["Cold", "utility labels", "Utility Labels", "Utility Labels"]],
  [{ showUtilityLabels: false }, ["Cold", "utility labels"]],
  [
    { showFrequentlyPrinted: true, showUtilityLabels: false },
    ["Frequently Printed", "Cold", "utility labels"],
  ],
  [{ categories: null, showFrequentlyPrinted: true }, []],
])("with %o the categories are %o", (given, expected) => {
  const categories = ["Utility Labels", "Cold", "Utility Labels", "utility labels"].map((name, at) => ({
    id: String(at),
    name,
  }));
  // given comes last so that it can override the defaults, also with null for categories.
  const wanted = { categories, showFrequentlyPrinted: false, showUtilityLabels: true, ...given };
  expect(names(organizeLabelCategories(wanted))).toEqual(expected);
});

/**
 * Roles carry global ids, while the filter is expected to hold the bare "cook".
 */
const cook = { id: toGlobalId("PersonRole", "cook") };
const byName = { productName: "asc" };
const byPrints = { productName: "asc", frequentlyPrinted: "desc" };

// Spaces count as no search, so the second case still filters by category. The last case shows
// that the frequently printed category sends roles and a limit instead of its own id.
test.each([
  [
    { categoryId: "cold" },
    {
      order: byName,
      filter: { labelCategoryIds: ["cold"], excludeLabelsInBatches: true },
      batchFilter: { categoryIds: ["cold"] },
    },
  ],
  [
    { categoryId: "cold", searchString: "  ", sortType: "frequentlyPrinted" as const },
    {
      order: byPrints,
      filter: { labelCategoryIds: ["cold"], excludeLabelsInBatches: true },
      batchFilter: { categoryIds: ["cold"] },
    },
  ],
  [
    { searchString: " soup " },
    {
      order: byName,
      filter: { productName: "soup", excludeLabelsInBatches: true },
      batchFilter: { search: "soup" },
    },
  ],
  [
    { categoryId: FREQUENTLY_PRINTED_ID },
    {
      order: byPrints,
      filter: {
        labelCategoryIds: null,
        excludeLabelsInBatches: true,
        personRoleIds: ["cook"],
        restrictByCategoryRole: true,
      },
      batchFilter: { categoryIds: [] },
      first: 35,
    },
  ],
])("the grid for %o asks for %o", (wanted, expected) => {
  expect(getGridVariables({ searchString: "", hideLabelsInBatches: true, roles: [cook], ...wanted })).toEqual(
    expected,
  );
});

test("what is found stands under its category, in the order in which people count", () => {
  const found = (id: string, category: string | null) => ({
    id,
    category: category ? { id: category, name: category } : null,
  });
  // Shelf 10 is found before Shelf 9 but must stand after it, as numbers count by value. The batch
  // stays ahead of "c" because entries of one category keep the order in which they were found.
  const sections = toSections(
    [
      found("batch", "Shelf 10"),
      found("a", "Shelf 9"),
      found("b", null),
      found("c", "Shelf 10"),
      found("d", "apples"),
    ],
    "Others",
  );
  expect(sections.map(({ title, data }) => [title, data.map(({ id }) => id)])).toEqual([
    ["Shelf 9", ["a"]],
    ["Shelf 10", ["batch", "c"]],
    ["apples", ["d"]],
    ["Others", ["b"]],
  ]);
});

test("stored colours are read as they are meant, and show on any background", () => {
  // A missing colour becomes a light grey, a single digit is padded with zeros to six, eight
  // digits lose the last two, and three stay as they are. map also passes the index, so an
  // optional second parameter of correctColor would be filled here.
  expect([null, "5", "1E6FD9", "1E6FD980", "abc"].map(correctColor)).toEqual([
    "efefef",
    "000005",
    "1E6FD9",
    "1E6FD9",
    "abc",
  ]);
  expect(checkIsLowContrast("#fff", "#f7f7f7")).toBe(true);
  expect(checkIsLowContrast("#ffffff", "#1E6FD9")).toBe(false);
});

/*
 * Checks which templates and columns the products table offers, and which template a row is
 * printed on.
 */
import { expect, test } from "vitest";
import { createColumns, getPrintRows } from "./grid";
import { getProductTemplates } from "./templates";

/**
 * Builds a template whose layout has a single item of the given type, and whose variables each
 * refer to one option set.
 */
const templateOf = (id: string, type: string, optionSetIds: readonly string[] = []) => ({
  id,
  name: id,
  data: JSON.stringify({ layout: { items: { item: { type } } } }),
  templateVars: JSON.stringify(Object.fromEntries(optionSetIds.map((set) => [set, { optionListId: set }]))),
});

test("templates that say more than products know are left out; the others bring their choices", () => {
  const templates = getProductTemplates([
    templateOf("T1", "MultiSelectInput", ["A", "B"]),
    templateOf("Weighed", "WeightInput"),
    templateOf("Dated", "Date"),
    templateOf("T2", "Text", ["B", "C"]),
    { id: "damaged", data: "{", templateVars: null },
  ]);
  expect(templates.map(({ id }) => id)).toEqual(["T1", "T2", "damaged"]);
  // Listed in reverse to show that the columns follow the templates: A and B, then B and C, give
  // A, B, C.
  const optionSets = ["C", "B", "A"].map((id) => ({
    id,
    name: id,
    options: [{ id: "gone", isActive: false }],
  }));
  const columns = createColumns({ keys: ["origin"], selected: templates, templates, optionSets });
  expect(columns.map(({ label }) => label)).toEqual([
    "Product",
    "Quantity",
    "Label",
    "A",
    "B",
    "C",
    "origin",
  ]);
  // Only "None" is left, as the set's single option is inactive.
  expect(columns[3]?.options).toHaveLength(1);
});

test("no product is printed on a template that nobody sees any more", () => {
  const rows = [
    { id: "soup", quantity: 2, labelTemplate: "T2" },
    { id: "pie", quantity: null, labelTemplate: "T1" },
  ];
  const printed = (...ids: readonly string[]) =>
    getPrintRows(
      rows,
      ids.map((id) => ({ id })),
    ).map(({ id, labelTemplate }) => [id, labelTemplate]);
  // Pie has no quantity and drops out. Soup keeps T2 while there is a choice, but gets T1 once
  // that is the only one.
  expect(printed("T1", "T2")).toEqual([["soup", "T2"]]);
  expect(printed("T1")).toEqual([["soup", "T1"]]);
});

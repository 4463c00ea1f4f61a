/*
 * Checks how products become rows and how those are searched, described and sorted. The three
 * sample rows differ in capitals, word order and variables, so one set serves both searching and
 * sorting.
 */
import { expect, test } from "vitest";
import {
  createProductRow,
  createProductSearch,
  describeField,
  type ProductRow,
  sortProducts,
} from "./productRows";

const product = (name: string, updateTimestamp: number, variables: Readonly<Record<string, string>> = {}) =>
  createProductRow({
    id: name,
    name,
    updateTimestamp,
    productVariables: Object.entries(variables).map(([key, value]) => ({ key, value })),
  });

/**
 * Thigh, chicken has no "contains", which makes it the row without a value in the sorting cases.
 */
const rows = [
  product("Thigh, chicken", 20),
  product("pie", 30, { contains: "Chicken thigh" }),
  product("Chicken soup", 10, { contains: "Milk" }),
];
const names = (found: readonly ProductRow[]) => found.map(({ fields }) => fields.name);

test("products are found by all words, wherever they stand", () => {
  const find = createProductSearch(rows);
  expect(names(find("  chicken   thigh "))).toEqual(["Thigh, chicken", "pie"]);
  expect(find("")).toHaveLength(3);
});

// The variable named id lands among the fields, apart from the row's own id, and can be searched
// there.
test("a product keeps its own id, which no column shows, also where a variable has that name", () => {
  const numbered = product("pie", 30, { id: "Article 7" });
  expect([numbered, product("pie", 30)].map((row) => [row.id, describeField(row, "id")])).toEqual([
    ["pie", "Article 7"],
    ["pie", ""],
  ]);
  expect(createProductSearch([numbered])("article")).toEqual([numbered]);
});

// Capitals sort before small letters, so pie follows Thigh. Descending turns the whole order
// round, including the row without a value, which then leads.
test.each([
  ["name", "asc", ["Chicken soup", "Thigh, chicken", "pie"]],
  ["updateTimestamp", "desc", ["pie", "Thigh, chicken", "Chicken soup"]],
  ["contains", "asc", ["pie", "Chicken soup", "Thigh, chicken"]],
  ["contains", "desc", ["Thigh, chicken", "Chicken soup", "pie"]],
] as const)("products are sorted by %s, %s", (orderBy, orderDirection, order) => {
  expect(names(sortProducts(rows, { orderBy, orderDirection }))).toEqual(order);
});

// Null and a missing field count as equal, and a stable sort leaves equal rows in place.
test.each(["asc", "desc"] as const)("products that say nothing keep their places, %s", (orderDirection) => {
  const silent = [
    { id: "empty", fields: { contains: null } },
    { id: "missing", fields: {} },
  ];
  expect(sortProducts(silent, { orderBy: "contains", orderDirection })).toEqual(silent);
});

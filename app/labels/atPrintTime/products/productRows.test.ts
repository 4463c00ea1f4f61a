import { expect, test } from "vitest";
import { createProductRow, createProductSearch, sortProducts } from "./productRows";

const product = (name: string, updateTimestamp: number, variables: Readonly<Record<string, string>> = {}) =>
  createProductRow({
    id: name,
    name,
    updateTimestamp,
    productVariables: Object.entries(variables).map(([key, value]) => ({ key, value })),
  });

const rows = [
  product("Thigh, chicken", 20),
  product("pie", 30, { contains: "Chicken thigh" }),
  product("Chicken soup", 10, { contains: "Milk" }),
];
const names = (found: readonly { readonly name?: unknown }[]) => found.map(({ name }) => name);

test("products are found by all words, wherever they stand", () => {
  const find = createProductSearch(rows);
  expect(names(find("  chicken   thigh "))).toEqual(["Thigh, chicken", "pie"]);
  expect(find("")).toHaveLength(3);
});

test.each([
  ["name", "asc", ["Chicken soup", "Thigh, chicken", "pie"]],
  ["updateTimestamp", "desc", ["pie", "Thigh, chicken", "Chicken soup"]],
  ["contains", "asc", ["pie", "Chicken soup", "Thigh, chicken"]],
  ["contains", "desc", ["Thigh, chicken", "Chicken soup", "pie"]],
] as const)("products are sorted by %s, %s", (orderBy, orderDirection, order) => {
  expect(names(sortProducts(rows, { orderBy, orderDirection }))).toEqual(order);
});

test.each(["asc", "desc"] as const)("products that say nothing keep their places, %s", (orderDirection) => {
  const silent = [{ id: "empty", contains: null }, { id: "missing" }];
  expect(sortProducts(silent, { orderBy: "contains", orderDirection })).toEqual(silent);
});

/*
 * Checks the price that a RenderContext works out from its labels: fixed or by weight, with the
 * variables it depends on, which of several prices counts, and that a changed variable gives a new
 * price. The labels all come from one helper, which lays out a single price item.
 */
import { expect, it, test } from "vitest";
import type { PricedLabel, PriceSettings } from "./price";
import { RenderContext } from "./RenderContext";

const weight = { label: "Net weight", input: "16", unit: "oz" };

/**
 * The settings must stand under the item's id, "price", to be found: in the template's variables
 * for "Price", beside other items such as the weight, but in the label's own fields for
 * "PriceField".
 */
const priced = (type: "Price" | "PriceField", price?: PriceSettings, other: object = {}): PricedLabel => ({
  template: {
    data: { layout: { items: { price: { type } } } },
    templateVars: { ...other, ...(type === "Price" && { price }) },
  },
  templateVars: { fields: { price: type === "PriceField" ? { price } : {} } },
});

/**
 * 2 for each pound: 16 oz are 1 lb, so the total is 2 × 1 = 2.
 */
const byWeight = { price: "2", priceType: "variable", weightItemId: "weight", unit: "lb" };

test.each([
  ["fixed", { price: "=cost * 2", currency: "$" }, weight, 5],
  ["that was typed with a comma", { price: "=typed" }, weight, 12.5],
  ["by weight", byWeight, weight, 2],
  ["for each", { ...byWeight, unit: "EA" }, weight, 2],
  ["with a unit from a formula", { ...byWeight, unit: { value: "=unit" } }, weight, 32],
  ["by a weight that is no number", { ...byWeight }, { ...weight, input: "about 16" }, 0],
  ["by weight in an unknown unit", { ...byWeight, unit: "stones" }, weight, 0],
  ["by a weight that is not there", { ...byWeight, weightItemId: "other" }, weight, ""],
])("a price %s", (_name, price, item, expected) => {
  // "OZ" is put in lower case before it is used, so the price by that unit is 2 × 16 = 32.
  const variables = [["cost", 2.5] as const, ["typed", "12,50"] as const, ["unit", "OZ"] as const];
  const context = new RenderContext(variables, [priced("Price", price, { weight: item })]);
  expect(context.getPrice()?.price).toBe(expected);
});

it("says which variables a price depends on", () => {
  const price = { ...byWeight, price: "=a + b + a", unit: { value: "=unit" }, currency: "€" };
  const context = new RenderContext([], [priced("Price", price, { weight })]);
  expect(context.getPrice()).toMatchObject({
    priceCurrency: "€",
    priceVariables: ["a", "b", "Net_weight", "unit"],
  });
});

it("takes a label's own price before that of any template", () => {
  // The label's own price wins although it comes second in the list.
  const labels = [priced("Price", { price: 1 }), priced("PriceField", { price: 2 })];
  expect(new RenderContext([], labels).getPrice()?.price).toBe(2);
  expect(new RenderContext([], [priced("PriceField"), priced("Price", { price: 1 })]).getPrice()?.price).toBe(
    1,
  );
});

it("follows the variables", () => {
  const context = new RenderContext([["cost", 1]], [priced("Price", { price: "=cost" })]);
  expect(context.getPrice()?.price).toBe(1);
  context.set([{ key: "cost", value: 2 }]);
  expect(context.getPrice()?.price).toBe(2);
});

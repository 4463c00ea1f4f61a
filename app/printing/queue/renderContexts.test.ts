/*
 * Checks which variables and which price each label gets when several are printed together. The
 * tests share one database, and the rows that the first one writes stay there for those after it.
 */
import { expect, it } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { RenderContext } from "../../rendering/values/RenderContext";
import { emptyDatabase } from "../../testing/database.node";
import { idOf } from "../../testing/people";
import type { PrintLabel } from "./PrintObject";
import { getLabelRenderContexts } from "./renderContexts";

const database = emptyDatabase();

/**
 * The name gives both the label's id and its product's id, so a row with `productId: idOf(name)`
 * belongs to that label. Without a price the layout has no `Price` item.
 */
const labelOf = (name: string, price?: string): PrintLabel => ({
  id: idOf(name),
  name,
  template: {
    id: idOf("template"),
    width: 2,
    data: { layout: { items: price ? { price: { type: "Price" } } : {} } },
    templateVars: { price: { price } },
  },
  product: { id: toGlobalId("Product", idOf(name)) },
});

it("gives each label the variables of its own product, what was entered, and its own price", async () => {
  await database.write({
    ProductVariable: ["soup", "pie"].map((name, at) => ({
      id: idOf(`price of ${name}`),
      productId: idOf(name),
      key: "price",
      value: String(3.5 + at),
      active: 1,
    })),
  });
  // "note" has no rows of its own, so its `price` is undefined. The pie costs 4.5 * 2 = 9 with the
  // entered count.
  const labels = [labelOf("soup", "=price"), labelOf("pie", "=price * count"), labelOf("note")];
  const entered = new RenderContext([["count", 2]], labels);
  const contexts = await getLabelRenderContexts(labels, entered, database.connection);
  expect(contexts.map((context) => context.get("price"))).toEqual(["3.5", "4.5", undefined]);
  expect(contexts.slice(0, 2).map((context) => context.getPrice()?.price)).toEqual([3.5, 9]);
});

it("gives each label what was entered for it, where another asks by the same name", async () => {
  const labels = ["soup", "pie", "note"].map((name) => labelOf(name));
  const ofSoup = [{ key: "Net weight", value: "1.5" }];
  const entered = new RenderContext([["Net weight", "2"]], labels, new Map([[idOf("soup"), ofSoup]]));
  const contexts = await getLabelRenderContexts(labels, entered, database.connection);
  // The soup's own entry gives 1.5 * 2 = 3, while the others take the print's entry, 2 * 2 = 4.
  // The space in the key becomes an underscore in the formula.
  expect(contexts.map((context) => context.tryEvaluate("=Net_weight * 2"))).toEqual([3, 4, 4]);
});

it("gives a label without a price that of the print", async () => {
  const labels = [labelOf("pie", "2"), labelOf("note")];
  const contexts = await getLabelRenderContexts(labels, undefined, database.connection);
  expect(contexts.map((context) => context.getPrice()?.price)).toEqual([2, 2]);
});

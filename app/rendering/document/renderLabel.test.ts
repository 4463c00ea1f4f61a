/*
 * Runs `renderLabel` on small documents of one row and checks what ends up in the cache and where
 * the drawn items stand. Each test waits for the fonts before it renders, since laying out text
 * needs them.
 */
import { expect, test } from "vitest";
import { lasagna, loadPanelFonts } from "../../testing/nutrition";
import { NutritionFactsFormat } from "../nutrition/facts";
import { LabelCache } from "./LabelCache";
import { renderLabel } from "./renderLabel";
import { element } from "./xml";

test("what is left to a canvas is there for each print", async () => {
  await loadPanelFonts();
  const place = element("item", { id: "facts", type: "Nutrition", width: 600, height: 200 });
  const document = element("svg", {}, [element("g", { "gphr-type": "row" }, [place])]);
  const value = { nutrition: lasagna, format: NutritionFactsFormat.Linear };
  const values = { items: { facts: { value } }, debug: false, errors: [] };
  // Drawings are kept between calls, but deferred texts exist only in the cache of their own call.
  // A kept drawing in the second round would leave that new cache empty.
  for (const _print of [1, 2]) {
    const { cache } = renderLabel(document, values, { dpi: 203, deferTextRender: true });
    expect(cache.getLabelData(LabelCache.Keys.TextLayoutAndContent, [])).toHaveLength(1);
  }
});

test("texts on both sides of an empty place stay where they are", async () => {
  await loadPanelFonts();
  // The places cover 0 to 100, 200 to 300 and 300 to 400. The gap after the first ends its run,
  // while the other two touch and merge into one group at 200.
  const places = [0, 200, 300].map((x) =>
    element("item", { id: `${x}`, type: "Text", x, width: 100, height: 50 }),
  );
  const document = element("svg", {}, [element("g", { "gphr-type": "row" }, places)]);
  const items = { 0: { value: "Soup" }, 200: { value: "of the" }, 300: { value: "day" } };
  const { label } = renderLabel(document, { items, debug: false, errors: [] }, { dpi: 203 });
  const [row] = label.children;
  expect(typeof row === "object" && row.children).toMatchObject([
    {},
    { attributes: { transform: "translate(200 0)" } },
  ]);
});

test("items that do not say where they stand follow each other, and neighbouring texts are one", async () => {
  await loadPanelFonts();
  // Without x each place begins where the last one ended: 0, 100 and 200. The barcode is no text,
  // so it starts its own run at 200.
  const places = ["Text", "Text", "Barcode"].map((type, at) =>
    element("item", { id: `${at}`, type, width: 100, height: 50 }),
  );
  const document = element("svg", {}, [element("g", { "gphr-type": "row" }, places)]);
  const items = { 0: { value: "Use" }, 1: { value: "by" }, 2: { value: "012345678905" } };
  const { label } = renderLabel(document, { items, debug: false, errors: [] }, { dpi: 203 });
  const [row] = label.children;
  expect(typeof row === "object" && row.children).toMatchObject([
    {},
    { attributes: { transform: "translate(200 0)" } },
  ]);
});

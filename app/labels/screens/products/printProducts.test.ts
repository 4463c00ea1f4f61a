/*
 * Runs a batch of five products through `printProducts` against an in-memory set of templates and
 * a fake `printLabels`, then checks who was told of success and what each request held. The rows
 * are chosen so that one batch meets every outcome: accepted, lookup failed, refused, skipped
 * after a refusal, and led from an old template version to the latest. The order of the rows
 * matters, since a refusal affects only the rows after it.
 */
import { expect, test, vi } from "vitest";
import { toGlobalId } from "../../../core/globalId";
import { PRODUCT_NAME_KEY } from "../../../rendering/values/RenderContext";
import { emptyDatabase } from "../../../testing/database.node";
import type { PrintRequest } from "../../printing/PrintRequest";
import { printProducts, type PrintRow } from "./printProducts";

const database = emptyDatabase();

const rowOf = (name: string, template: string, more: object = {}): PrintRow => ({
  id: name,
  name,
  labelTemplate: toGlobalId("LabelTemplate", template),
  quantity: 2,
  ...more,
});
/**
 * Set A alone is known here, so a choice made for set B finds no option.
 */
const optionSets = new Map([["A", [{ id: "o2", value: "Large" }]]]);

test("each product has a label of its own, with what was chosen for it", async () => {
  const templateVars = {
    size: { optionListId: "A", input: ["Small", "Half"], bold: true },
    other: { optionListId: "B", input: ["Kept"] },
  };
  // `t1` is a later version of `t0`, tied to it by `parentId`. Its media is found the same way:
  // "freezer" leads to the entry "stock".
  await database.write({
    DateCodeTemplate: [
      {
        id: "t1",
        parentId: "t0",
        width: 2,
        height: 1,
        requiresAuth: 1,
        labelMediaParentId: "freezer",
        template: "{}",
        templateVars: JSON.stringify(templateVars),
      },
      { id: "t0", parentId: "t0", width: 4, height: 4, template: "{}", active: 0 },
      { id: "t2", width: 9, height: 9, template: "{}" },
    ],
    LabelMedia: [{ id: "stock", parentId: "freezer" }],
  });
  // Accepts `t1` and refuses the rest, so Bread's `t2` is turned down.
  const printLabels = vi.fn(
    async ({ labels }: PrintRequest) => labels[0]?.template.id === toGlobalId("LabelTemplate", "t1"),
  );
  const printed: string[] = [];
  const hasFailed = await printProducts(
    [
      rowOf("Soup", "t1", { optionSet_A: "o2", optionSet_B: "gone", variable_origin: "Maine" }),
      rowOf("Pie", "gone"),
      rowOf("Bread", "t2"),
      rowOf("Rolls", "t2"),
      // Chosen while an older version held.
      rowOf("Salad", "t0"),
    ],
    optionSets,
    database.connection,
    { printLabels },
    ({ name }) => printed.push(name),
  );
  // Pie's template doesn't exist, so its lookup throws before anything is printed. Bread's refusal
  // alone would have left this false.
  expect(hasFailed).toBe(true);
  expect(printed).toEqual(["Soup", "Salad"]);
  // After a refusal, the same template isn't tried for every other product.
  const requests = printLabels.mock.calls.map(([request]) => request);
  // Pie never got as far as a request, and Rolls was skipped because Bread's `t2` had been
  // refused.
  expect(requests.map(({ labels }) => labels[0]?.name)).toEqual(["Soup", "Bread", "Salad"]);
  const [soup] = requests;
  expect(soup).toMatchObject({
    count: 2,
    labels: [
      {
        product: { id: "Soup", name: "Soup" },
        template: { width: 2, height: 1, requiresAuth: true, media: { id: "stock" } },
      },
    ],
  });
  // The chosen "Large" replaces both stored inputs and leaves `bold` alone. The choice "gone"
  // matches nothing, so "Kept" stays.
  expect(soup?.labels[0]?.template.templateVars).toEqual({
    size: { optionListId: "A", input: ["Large"], bold: true },
    other: templateVars.other,
  });
  const { renderContext } = soup ?? {};
  expect([renderContext?.get("origin"), renderContext?.get(PRODUCT_NAME_KEY)]).toEqual(["Maine", "Soup"]);
});

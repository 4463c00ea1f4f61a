/*
 * Checks what queries show of item results and audits: which items depend on an answer, which
 * asset templates an item offers, and that the data of a restricted list stays hidden. Both tests
 * read the same rows and change none. Inactive conditions and filters stand next to active ones,
 * so that a query which ignored `active` would give too much.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { LOCATION_ID } from "../../testing/location.node";
import { locationWith } from "../../testing/locationWith.node";

/**
 * The id holds item and list, so that one item can occur in several lists, as in "which? of today"
 * and "which? of yesterday".
 */
const item = (id: string, listInstanceId: string, more: object = {}) => ({
  id: `${id} of ${listInstanceId}`,
  itemTemplateId: id,
  listInstanceId,
  locationId: LOCATION_ID,
  ...more,
});

/**
 * Both which? and where? depend on pests?, but `1 - at` makes the first condition active with 1
 * and the second inactive with 0.
 */
const { query } = locationWith({
  ListTemplate: [
    { id: "opening", shareAll: 1 },
    { id: "fridges", title: "Fridges" },
    { id: "ovens", title: "Ovens" },
  ],
  ListInstance: [
    { id: "today", listId: "opening", locationId: LOCATION_ID, isTopLevel: 1, displayTime: 1 },
    { id: "yesterday", listId: "opening", locationId: LOCATION_ID, isTopLevel: 1, displayTime: 1 },
    { id: "review", listId: "ovens", locationId: LOCATION_ID, isTopLevel: 1, displayTime: 1 },
  ],
  ItemTemplate: ["pests?", "which?", "where?"].map((id) => ({ id, parentId: `${id} of all times` })),
  ItemTemplateConditionalDisplay: ["which?", "where?"].map((id, at) => ({
    id,
    displayItemTemplateParentId: `${id} of all times`,
    conditionalItemTemplateParentId: "pests? of all times",
    active: 1 - at,
  })),
  ItemTemplateHasFilter: [
    { id: "1", itemTemplateParentId: "which? of all times", filterId: "fridges" },
    { id: "2", itemTemplateParentId: "which? of all times", filterId: "ovens", active: 0 },
  ],
  ItemResult: [
    item("pests?", "today", { sortOrder: 1 }),
    item("which?", "today", { sortOrder: 2 }),
    item("where?", "today", { sortOrder: 3 }),
    item("which?", "yesterday"),
    item("which?", "review"),
  ],
  ItemAudit: ["today", "review"].map((id) => ({ id, listInstanceId: id, itemTemplateId: "which?" })),
});

test("an item names the items of its list that its answer shows, and the assets that it offers", async () => {
  const id = toGlobalId("ListInstance", "today");
  const { listInstance } = await query(
    `{ listInstance(id: "${id}") { itemResults { conditionalItems { id } itemTemplate { filterAssetTemplate { name } } } } }`,
  );
  // The results come in sortOrder. The first, pests?, names which? from the same list and not the
  // one of yesterday; which? offers Fridges but not Ovens, whose filter is inactive.
  expect(listInstance).toEqual({
    itemResults: [
      {
        conditionalItems: [{ id: toGlobalId("ItemResult", "which? of today") }],
        itemTemplate: { filterAssetTemplate: [] },
      },
      { conditionalItems: [], itemTemplate: { filterAssetTemplate: [{ name: "Fridges" }] } },
      { conditionalItems: [], itemTemplate: { filterAssetTemplate: [] } },
    ],
  });
});

test("answers of a restricted list, and what stood there before, are found by no way", async () => {
  const { itemResults, open, closed } = await query(
    `{ itemResults(filter: { itemTemplateId: "${toGlobalId("ItemTemplate", "which?")}" }) { listInstance { id } }
      open: node(id: "${toGlobalId("ItemAudit", "today")}") { id }
      closed: node(id: "${toGlobalId("ItemAudit", "review")}") { id } }`,
  );
  const lists = ["today", "yesterday"].map((id) => ({
    listInstance: { id: toGlobalId("ListInstance", id) },
  }));
  // The list review comes from ovens, which has no shareAll, so its answer is missing from the
  // results and its audit reads as null, though both rows exist.
  expect(itemResults).toEqual(lists);
  expect([Boolean(open), closed]).toEqual([true, null]);
});

/*
 * Changes the rows of a label after a screen has read it, then checks that fetching its details
 * gives the state in the database. `shown` is the screen's outdated copy and stays the same
 * throughout. The rows are inserted anew before each test: one label, and two template families
 * with one version each.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { insert, leaveLocation, LOCATION_ID, openLocation } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { fetchLabelDetails } from "./fetchLabelDetails";

/**
 * `more` comes last, so a case can override the size or add flags. Versions with the same `parent`
 * belong to one family.
 */
const version = (name: string, parent: string, more = {}) => ({
  id: idOf(name),
  parentId: idOf(parent),
  width: 2,
  height: 1,
  template: "{}",
  ...more,
});
/** As a screen shows it that was opened before any change. */
const shown = {
  id: toGlobalId("Label", idOf("oysters")),
  name: "Oysters",
  requiresInput: false,
  template: { id: toGlobalId("LabelTemplate", idOf("first")), requiresAuth: false, requiresInput: false },
};

beforeEach(async () => {
  await openLocation();
  await insert("DateCodeTemplate", [
    version("first", "family"),
    version("other", "other family", { width: 3 }),
  ]);
  // The label points to a family and not to a version, so it follows an edited template without a
  // change to its own row.
  await insert("DateCode", [
    { id: idOf("oysters"), productName: "Oysters", parentTemplateId: idOf("family") },
  ]);
});
afterEach(leaveLocation);

const change = (sql: string) => dbManager.runWriteQuery(sql);
const withdrawFirst = () => change(`UPDATE DateCodeTemplate SET active = 0 WHERE id = '${idOf("first")}'`);
const read = () => fetchLabelDetails(shown, LOCATION_ID);

test.each<[string, () => Promise<unknown>, object]>([
  ["unchanged", async () => {}, shown],
  [
    "with an edited template",
    async () => {
      // The first version is withdrawn as well, so that the second is the one active version of
      // the family when the label is read.
      await withdrawFirst();
      await insert("DateCodeTemplate", [version("second", "family", { requiresAuth: 1, requiresInput: 1 })]);
    },
    {
      template: {
        id: toGlobalId("LabelTemplate", idOf("second")),
        requiresAuth: true,
        requiresInput: true,
      },
    },
  ],
  [
    "with another template",
    () => change(`UPDATE DateCode SET parentTemplateId = '${idOf("other family")}'`),
    { template: { id: toGlobalId("LabelTemplate", idOf("other")), width: 3 } },
  ],
  [
    "with another name and a question",
    () => change("UPDATE DateCode SET productName = 'Mussels', requiresInput = 1"),
    { name: "Mussels", requiresInput: true },
  ],
  [
    "with another product",
    async () => {
      await insert("Product", [{ id: idOf("mussels"), name: "Mussels", updateTime: 1 }]);
      await change(`UPDATE DateCode SET productId = '${idOf("mussels")}'`);
    },
    { product: { id: toGlobalId("Product", idOf("mussels")), name: "Mussels" } },
  ],
])("a label prints as it is now: %s", async (_, happen, expected) => {
  await happen();
  // `toMatchObject` ignores fields that aren't listed, so each case names just those that its
  // change must reach.
  expect(await read()).toMatchObject(expected);
});

test.each<[string, () => Promise<unknown>]>([
  ["it", () => change("UPDATE DateCode SET active = 0")],
  ["its template", withdrawFirst],
])("a label is refused once %s was withdrawn", async (_, happen) => {
  // The screen's copy is still complete at this point. The read must fail all the same and not
  // fall back on it.
  await happen();
  await expect(read()).rejects.toThrow("There is no label");
});

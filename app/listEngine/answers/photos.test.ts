/*
 * Checks how photos are stored with an answer, both where the photo is the answer and where it
 * lies beside one of another kind. The tests go through the answer helper and then look at the
 * returned result, the stored files and the database rows. Before each test a location is opened,
 * a list with one photo item is created and the pictures are written to their capture paths. Steps
 * within a test build on each other, since later changes use the ids returned by earlier ones.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { getFullPath } from "../../database/paths";
import { files } from "../../platform/files";
import {
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  Photo,
  SubList,
} from "../../testing/lists.node";
import { leaveLocation, openLocation, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";

/**
 * Two photos, a and b, each with its thumbnail.
 */
const PICTURES = ["a", "aSmall", "b", "bSmall"].map((name) => `captured/${name}.jpg`);

// The location has to be open before the list is created in it. Each picture contains its own
// path, so a test can tell by the text which file was stored.
beforeEach(async () => {
  await openLocation();
  await createList(await addTemplate("opening", [{ name: "display", type: Photo }]));
  for (const path of PICTURES) await files.write(path, path);
});
afterEach(leaveLocation);

const photo = (name: string) => ({
  photoPath: `captured/${name}.jpg`,
  thumbnailPath: `captured/${name}Small.jpg`,
});
/**
 * Returns the photos that the item has after the change, not only those just sent.
 */
const change = async (...photos: readonly object[]) => {
  const { itemResults } = await answer("display", { photos, itemCompletionTimestamp: 5 });
  return itemResults[0]?.resultCompanyFiles ?? [];
};
/**
 * Names a stored photo by its global id, which changePhotos turns back into the plain id.
 */
const about = (id: string | undefined) => ({ resultId: toGlobalId("CompanyFile", id ?? "") });

test("photos are added, replaced and taken away one by one; without any the item is open again", async () => {
  const [first] = await change(photo("a"));
  const stored = getFullPath(`${first?.id}.jpg`, idOf("loc"));
  expect(await files.readText(stored)).toBe("captured/a.jpg");
  expect(first?.thumbnail).toMatchObject({ isThumb: 1, uploaded: 0 });

  const both = await change(photo("b"));
  // The second id is compared with itself, so this checks that there are two photos and that the
  // first kept its place.
  expect(both.map(({ id }) => id)).toEqual([first?.id, both[1]?.id]);
  expect(both[0]?.thumbnail?.id).toBe(first?.thumbnail?.id);

  // Puts new content at the same paths, so that they can be captured a second time.
  await files.write("captured/a.jpg", "drawn on");
  await files.write("captured/aSmall.jpg", "drawn on");
  // With both a path and a resultId, the old photo is dropped and the new one goes to the end: [a,
  // b] becomes [b, new a].
  const replaced = await change({ ...photo("a"), ...about(first?.id) });
  expect(replaced.map(({ id }) => id)).toEqual([both[1]?.id, replaced[1]?.id]);
  expect(await itemNamed("display")).toMatchObject({ completionTime: 5 });

  const gone = replaced.map(({ id }) => ({ ...about(id), deleted: true }));
  expect(await change(...gone)).toEqual([]);
  expect(await itemNamed("display")).toMatchObject({ completionTime: null, personId: null });
});

test("photos beside an answer of another kind leave it as it is, and stay when it changes", async () => {
  // allowGalleryImage makes splitPhotos look for photos among the values of an item that is not a
  // photo item.
  const line = await addTemplate("line", [{ name: "gas", type: Checkmark, allowGalleryImage: 1 }]);
  await createList(
    await addTemplate("closing", [{ name: "section", type: SubList, subListTemplateId: line }]),
  );
  const attach = async (photos: readonly object[]) =>
    (await answer("gas", { photos, itemCompletionTimestamp: 5 })).itemResults[0];
  // A photo alone does not complete the checkmark. The pattern [{}] only demands exactly one
  // photo, whatever its fields.
  expect(await attach([photo("a")])).toMatchObject({ completionTimestamp: null, resultCompanyFiles: [{}] });
  // Marks the section above as not applicable and back again; the photo has to outlast this and
  // the tick that follows.
  for (const isMarkedNA of [true, false]) await answer("section", { isMarkedNA });
  const ticked = await answer("gas", { resultDouble: 1 });
  expect(ticked.itemResults[0]).toMatchObject({ resultDouble: 1, auditCount: 0, resultCompanyFiles: [{}] });

  // Adding a photo after the tick must leave the time and person of the answer unchanged.
  const both = await attach([photo("b")]);
  const { completionTimestamp, person } = ticked.itemResults[0] ?? {};
  expect(both).toMatchObject({ resultDouble: 1, completionTimestamp, person, resultCompanyFiles: [{}, {}] });
  const [first] = both?.resultCompanyFiles ?? [];
  expect(await attach([{ ...about(first?.id), deleted: true }])).toMatchObject({ resultCompanyFiles: [{}] });
  expect(await itemNamed("gas")).toMatchObject({ resultDouble: 1, completionTime: completionTimestamp });
});

test("a photo whose answer could not be written lies where it was", async () => {
  // The trigger makes updates of ItemResult fail, so the answer breaks off while a photo is being
  // added. Afterwards the picture must be at its capture path and no File row may remain.
  await dbManager.runWriteQuery(
    "CREATE TRIGGER full BEFORE UPDATE ON ItemResult BEGIN SELECT RAISE(ABORT, 'disk full'); END",
  );
  await expect(change(photo("a"))).rejects.toThrow("disk full");
  expect(await files.exists("captured/a.jpg")).toBe(true);
  expect(await query("SELECT id FROM File")).toEqual([]);
});

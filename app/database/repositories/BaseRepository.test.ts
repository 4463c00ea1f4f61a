/*
 * Checks the repositories against a real database: writes stay pending until a save, changed rows
 * leave marks in DirtyEvent, and a failed save loses nothing. The tests write through repositories
 * that they get from one shared connection, then compare the stored rows and the marks with what
 * they expect.
 */
import { expect, test } from "vitest";
import { emptyDatabase } from "../../testing/database.node";
import { saveTogether } from "./BaseRepository";

/**
 * Tests count on starting empty: the one with two keys expects no marks at all, though the one
 * before it ends with a mark left.
 */
const database = emptyDatabase();

/**
 * Gives marks as "table key" in the order they were written, so that an expected list checks both.
 */
const marks = async () =>
  (
    await database.connection.runQuery(
      "SELECT tableName || ' ' || itemId AS mark FROM DirtyEvent ORDER BY id",
    )
  ).map((row) => row.mark);

test("writes a row with its mark, and nothing before it is saved", async () => {
  const assignments = database.connection.getRepository("ItemAssignment");
  const row = assignments.create({ id: "a1", assignerId: "p1", active: 1 });
  expect(await assignments.find()).toEqual([]);
  await assignments.save();
  expect(await assignments.find()).toEqual([row]);
  expect(await marks()).toEqual(["ItemAssignment a1"]);

  // An undefined value leaves its column alone, so the search below still finds null in
  // `assignedId`.
  assignments.update({ id: "a1", assignerId: "p2", assignedId: undefined });
  await assignments.save({ skipDirtyEvents: true });
  // Nothing is pending here, so this runs an empty batch, which must not fail.
  await database.connection.getRepository("FeatureToggle").save();
  expect(await assignments.findOne({ where: { assignerId: "p2", assignedId: null } })).toMatchObject({
    id: "a1",
  });
  expect(await marks()).toEqual(["ItemAssignment a1"]);
});

test("a later change gets a later mark, also after the earlier one was cleared", async () => {
  const people = database.connection.getRepository("Person");
  const events = database.connection.getRepository("DirtyEvent");
  people.create({ id: "p1", firstName: "Ana" });
  await people.save();
  const sent = await events.find();
  people.update({ id: "p1", firstName: "Eva" });
  await people.save();
  // `sent` was read before the change to Eva. That change must have a mark of its own, or clearing
  // the sent ones would lose it.
  events.delete(sent);
  await events.save();
  expect(await events.getDirtyEventCount()).toBe(1);

  const second = await events.find();
  events.delete(second);
  await events.save();
  people.update({ id: "p1", firstName: "Ida" });
  await people.save();
  // DirtyEvent was empty when Ida's mark was written. Deleting the old marks again would remove
  // hers if ids were given out twice.
  events.delete([...sent, ...second]);
  await events.save();
  expect(await events.getDirtyEventCount()).toBe(1);
});

test("changes, marks and deletes the matching rows of a table with two keys, and no others", async () => {
  const links = database.connection.getRepository("LocalizationText");
  for (const [localizationSetId, languageId] of [
    ["s1", "en"],
    ["s1", "es"],
    ["s2", "en"],
    ["s2", "es"],
  ] as const)
    links.upsert({ localizationSetId, languageId, active: 1 });
  await links.save();
  expect(await marks()).toEqual([]);

  // Conditions in the list are alternatives, while the fields within one must all match, so s1:en,
  // s1:es and s2:es change. `languageId` is a key: the rows keep theirs in spite of "xx".
  await links.updateWhere({
    changes: { active: 0, languageId: "xx" },
    where: [{ localizationSetId: "s1" }, { localizationSetId: { in: ["s2"] }, languageId: "es" }],
  });
  await links.updateWhere({ changes: { active: 5 }, where: { localizationSetId: "none" } });
  await links.save();
  expect(await marks()).toEqual(["s1:en", "s1:es", "s2:es"].map((id) => `LocalizationText ${id}`));
  expect(await links.find({ where: { active: 1 }, select: ["localizationSetId", "languageId"] })).toEqual([
    { localizationSetId: "s2", languageId: "en" },
  ]);

  // Keys count as pairs. Matching each column by itself would delete all four rows, since s1, s2,
  // es and en all occur here.
  links.delete([
    { localizationSetId: "s1", languageId: "es" },
    { localizationSetId: "s2", languageId: "en" },
  ]);
  await links.save();
  expect((await links.find()).map((row) => row.localizationSetId + row.languageId).sort()).toEqual([
    "s1en",
    "s2es",
  ]);
});

test("an upsert keeps the columns that it was not given", async () => {
  const devices = database.connection.getRepository("LastSyncedTimes");
  devices.upsert({ id: "APP", timestamp: 5 });
  devices.upsert({ id: "APP" });
  await devices.save();
  expect(await devices.find()).toEqual([{ id: "APP", timestamp: 5 }]);
});

test("a row that another device creates meanwhile is changed", async () => {
  const two = [1, 2].map(() => database.connection.getRepository("DateCodeOnHand"));
  // Neither has saved yet, so both find no row and plan a new one. The second save then meets the
  // first one's row and turns its 0 into 1.
  for (const [at, counts] of two.entries())
    await counts.updateOrCreate({ dateCodeId: "soup" }, { unitsOnHand: at });
  for (const counts of two) await counts.save();
  expect(await two[0]?.find()).toMatchObject([{ dateCodeId: "soup", unitsOnHand: 1 }]);
});

test("a failed save keeps everything pending, with what was written meanwhile behind it", async () => {
  const [people, phones] = database.connection.getRepositories("Person", "Phone");
  people.create({ id: "p1" });
  people.append([["INSERT INTO Missing VALUES (1)"]]);
  phones.create({ id: "n1" });
  // The pending statements are taken before this call returns, so n2, created next, isn't part of
  // the batch that fails.
  const saving = saveTogether([people, phones]);
  phones.create({ id: "n2" });
  await expect(saving).rejects.toThrow("Missing");
  // The insert of p1 came before the failing statement and is rolled back with it.
  expect(await people.find()).toEqual([]);

  await database.connection.runQuery("CREATE TABLE Missing (a)");
  await saveTogether([people, phones]);
  // n1 was put back ahead of n2, so the original order survives the failure.
  expect(await marks()).toEqual(["Person p1", "Phone n1", "Phone n2"]);
  expect(people.getQueries()).toEqual([]);
});

test("a value that went missing never widens what a condition matches", async () => {
  const people = database.connection.getRepository("Person");
  const id: string | undefined = undefined;
  // Leaving out the undefined `id` would turn this into a search for all people.
  await expect(people.find({ where: { id } })).rejects.toThrow("No value");
  expect(() => people.update({ firstName: "Ana" })).toThrow("without its key id");
  expect(await people.find({ where: [] })).toEqual([]);
});

// Getting the repository doesn't throw; the error comes as a rejection from `find`.
test("a table that nobody declared has no repository", async () => {
  // @ts-expect-error The compiler says so before anybody runs it.
  await expect(database.connection.getRepository("NoSuchTable").find()).rejects.toThrow();
});

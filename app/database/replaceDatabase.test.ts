/*
 * Sets a database aside in different states and checks that its successor has the unsent rows.
 * Before each test a manager fills a file with rows that the server has and rows that it lacks. A
 * test then damages pages of the file or makes a platform call fail, has the database replaced,
 * and starts a new manager, whose migration takes over the kept rows. The variable `manager` is
 * shared and always means the latest one, which the helpers and the cleanup use.
 */
import { openSync, closeSync, writeSync } from "node:fs";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { dataFolder } from "../platform/dataFolder.node";
import { testFaults } from "../platform/faults.node";
import { files } from "../platform/files";
import { DatabaseDamagedError, sqlite, StorageFullError } from "../platform/sqlite";
import { DBManager } from "./DBManager";
import { migrateUp } from "./migrations/migrateUp";

const LOCATION = "8".repeat(32);
/**
 * The manager opens a database by this file name but sets it aside by its location, so both have
 * to mean the same file.
 */
const FILE = `${LOCATION}.db`;
/**
 * Has to be the page size of the database file, since damagePages computes offsets from it.
 */
const PAGE = 16_384;
let manager: DBManager;

const edit = async (id: string, resultText: string) => {
  const results = manager.connections.write.getRepository("ItemResult");
  // updateTime 9 is later than syncedTime 5, so this change can be recognised as unsent even when
  // its mark is lost. The untouched "known" has 4 and 5, and can't be mistaken for one.
  results.update({ id, resultText, updateTime: 9 });
  await results.save();
};

/** Two answers from the server, one of them changed here, a new answer, and a photo that isn't uploaded. */
beforeEach(async () => {
  manager = new DBManager();
  await manager.useDB(FILE);
  const { write } = manager.connections;
  await migrateUp(write);
  const [results, photos] = write.getRepositories("ItemResult", "File");
  for (const id of ["known", "changed"])
    results.upsert({ id, syncedTime: 5, updateTime: 4, resultText: "from the server" });
  results.create({ id: "new", resultText: "63 °C" });
  // Needs no mark to be kept: a file with a local name that isn't uploaded is looked for
  // separately.
  photos.upsert({ id: "photo", syncedTime: 5, uploaded: 0, local: "photo.jpg" });
  await results.save();
  await photos.save();
  await edit("changed", "Too warm");
});
afterEach(async () => {
  // Faults and mocks end first, or they could make the cleanup below fail.
  testFaults.release();
  vi.restoreAllMocks();
  await manager.closeAllConnections();
  // Every test uses the same file name, so rows left here would be taken over by the database of
  // the next test.
  await files.remove("unsentRows");
  for (const name of await sqlite.list()) await sqlite.remove(name);
});

/** Overwrites the first pages of these tables and indexes. */
async function damage(...names: readonly string[]): Promise<void> {
  const rows = await manager.runReadQuery(
    "SELECT rootpage FROM sqlite_schema WHERE name IN (SELECT value FROM json_each(?))",
    [JSON.stringify(names)],
  );
  // A misspelt name would damage nothing, and the test could pass without having tried anything.
  expect(rows).toHaveLength(names.length);
  // An open connection could answer from pages in its memory, or write over the damage.
  await manager.closeAllConnections();
  damagePages(rows.map(({ rootpage }) => Number(rootpage)));
  await manager.useDB(FILE);
}

function damagePages(pages: readonly number[]): void {
  const file = openSync(join(dataFolder("databases"), FILE), "r+");
  // SQLite counts pages from 1, so page 3 starts at 2 * 16384 = 32768. The mode "r+" leaves the
  // rest of the file as it is.
  for (const page of pages) writeSync(file, Buffer.alloc(PAGE, 0x5a), 0, PAGE, (page - 1) * PAGE);
  closeSync(file);
}

/** A new manager, as after a restart of the application. */
const startAgain = async () => {
  manager = new DBManager();
  await manager.useDB(FILE);
  return migrateUp(manager.connections.write);
};
const answers = async () => {
  const rows = await manager.connections.read.getRepository("ItemResult").find({ order: { id: "ASC" } });
  return rows.map(({ id, resultText, syncedTime }) => [id, resultText, syncedTime]);
};
const marks = async () =>
  (await manager.runReadQuery("SELECT itemId FROM DirtyEvent ORDER BY itemId")).map(({ itemId }) => itemId);

/**
 * "known" isn't here, since the server has it and it comes back with the next download. syncedTime
 * is kept, too: 5 for a row that the server knows, null for one that it has never seen.
 */
const UNSENT = [
  ["changed", "Too warm", 5],
  ["new", "63 °C", null],
];

// Gives what to damage, the answers that must survive and what the new database reports. Marks can
// be read from their index alone, so losing only their table costs nothing. Without both, the rows
// are found by their times, but nobody can tell whether these are all, hence SOME_LOST.
// ItemTemplate has no marks and isn't even read.
test.each([
  ["an index", ["sqlite_autoindex_ItemResult_1"], UNSENT, "ALL_KEPT"],
  ["a table that has nothing to send", ["ItemTemplate"], UNSENT, "ALL_KEPT"],
  ["the table of marks", ["DirtyEvent"], UNSENT, "ALL_KEPT"],
  // Only the times of the rows tell what wasn't sent.
  ["all marks", ["DirtyEvent", "sqlite_autoindex_DirtyEvent_1"], UNSENT, "SOME_LOST"],
  ["the answers themselves", ["ItemResult"], [], "SOME_LOST"],
])("damaged: %s", async (_, names, kept, replacesDamaged) => {
  await damage(...names);
  const heard = vi.fn();
  manager.onDamage(heard);
  // One statement for each place that a case may damage. The first searches through the index of
  // ids, and NOT INDEXED keeps SQLite from counting in an index instead of the table.
  await expect(
    manager.runReadQuery([
      ["SELECT count(*) FROM ItemResult WHERE id = 'new'"],
      ["SELECT count(*) FROM ItemResult NOT INDEXED"],
      ["SELECT count(*) FROM ItemTemplate NOT INDEXED"],
      ["SELECT count(*) FROM DirtyEvent NOT INDEXED"],
    ]),
  ).rejects.toThrow(DatabaseDamagedError);

  expect(heard).toHaveBeenCalledOnce();
  expect(await manager.replaceDamagedDB()).toBe(true);
  // The new database starts with the unsent rows only, so the answers have to be requested from
  // the server again.
  expect(await startAgain()).toMatchObject({
    resyncTables: expect.arrayContaining(["ItemResult"]),
    replacesDamaged,
  });
  expect(await answers()).toEqual(kept);
  // The rows are marked again in the new database, or they would never be sent. The photo gets a
  // mark although it had none.
  expect(await marks()).toEqual([...kept.map(([id]) => id), "photo"]);
  expect(await manager.connections.read.getRepository("File").findOne()).toMatchObject({
    local: "photo.jpg",
  });
  expect(await sqlite.list()).toEqual([FILE, expect.stringMatching(/^backup_/)]);
  expect(await files.exists(`unsentRows/${FILE}.json`)).toBe(false);
});

// Page 1 has the header by which SQLite recognises its files. Here replaceDamagedDB isn't called:
// the start itself has to notice the damage and go on with an empty database.
test("a file that is no database any more is set aside, and the location can be downloaded", async () => {
  await manager.closeAllConnections();
  damagePages([1]);
  expect(await startAgain()).toMatchObject({ replacesDamaged: "SOME_LOST" });
  expect(await answers()).toEqual([]);
  expect(await sqlite.list()).toEqual([FILE, expect.stringMatching(/^backup_/)]);
});

// A missing table counts as having no rows, not as unreadable, so a file without tables doesn't
// report a loss.
test("nothing is lost with a database that could never be set up", async () => {
  await manager.closeAllConnections();
  await sqlite.remove(FILE);
  await manager.useDB(FILE);
  await manager.moveDBToBackup(LOCATION);
  expect(await startAgain()).toMatchObject({ replacesDamaged: false });
});

test("nothing is lost when the browser ends the database's engine as a location is set aside", async () => {
  // Fails once only. openFile forgets a handle that couldn't be opened, so the second try of
  // tryToRead opens the file anew and reaches the real engine.
  vi.spyOn(sqlite, "open").mockRejectedValueOnce(new Error("The database engine has ended"));
  await manager.moveDBToBackup(LOCATION);
  expect(await startAgain()).toMatchObject({ replacesDamaged: false });
  expect(await answers()).toEqual(UNSENT);
});

test("a database stays in use while there is no room for what it has to send", async () => {
  vi.spyOn(files, "write").mockRejectedValueOnce(new Error("no room"));
  await expect(manager.moveDBToBackup(LOCATION)).rejects.toThrow("no room");
  // The rows are written out before the file is moved, so after the failure the old database still
  // has all three answers and the manager can go on reading them.
  expect(await answers()).toHaveLength(3);
  await manager.moveDBToBackup(LOCATION);
  expect(await startAgain()).toMatchObject({ replacesDamaged: false });
  expect(await answers()).toEqual(UNSENT);
});

// From the second move on, the current database is empty while the kept rows wait in their file.
// Writing that file anew from the empty database would lose them, so it is left alone until a
// database has been set up.
test("what waits for a new database stays there until one could be written", async () => {
  await manager.moveDBToBackup(LOCATION);
  for (const _ of ["first try", "second try"]) {
    manager = new DBManager();
    await manager.useDB(FILE);
    // Starts between useDB and migrateUp, which is why startAgain isn't used: the file can be
    // opened, but the migration can't write.
    testFaults.watch(() => {
      throw new StorageFullError();
    });
    await expect(migrateUp(manager.connections.write)).rejects.toThrow(StorageFullError);
    testFaults.release();
    await manager.moveDBToBackup(LOCATION);
  }
  await startAgain();
  expect(await answers()).toEqual(UNSENT);

  // Left behind when the application ended just then. The database has newer answers.
  await files.write(`unsentRows/${FILE}.json`, JSON.stringify({ unsent: {} }));
  await edit("changed", "Warm enough");
  // This database has been set up, so the file left behind no longer counts and is written anew
  // from the current rows.
  await manager.moveDBToBackup(LOCATION);
  await startAgain();
  expect(await answers()).toEqual([["changed", "Warm enough", 5], UNSENT[1]]);
});

import { afterAll, beforeAll, expect, it } from "vitest";
import { newId } from "../../core/uuid";
import { dbManager, migrateUp } from "../../database";
import { sqlite } from "../../platform/sqlite";
import { recordDatabaseFiles } from "./databaseFiles";

const name = `${newId()}.db`;
const backup = `backup_1_${name}`;

beforeAll(async () => {
  await dbManager.useDB(name);
  await migrateUp(dbManager.connections.write);
});
afterAll(() => dbManager.closeAllConnections());

const readFiles = async () =>
  (await dbManager.runReadQuery("SELECT local FROM File ORDER BY local")).map(({ local }) => local);
const countMarks = async () => (await dbManager.runReadQuery("SELECT * FROM DirtyEvent")).length;

it("names each database on the device once, and forgets those that are gone", async () => {
  await dbManager.copyDBToBackup(name).then((copy) => sqlite.move(copy, backup));
  await recordDatabaseFiles();
  await recordDatabaseFiles();
  expect(await readFiles()).toEqual([name, backup].sort());
  expect(await countMarks()).toBe(2);
  await sqlite.remove(backup);
  await recordDatabaseFiles();
  expect(await readFiles()).toEqual([name]);
  expect(await countMarks()).toBe(1);
});

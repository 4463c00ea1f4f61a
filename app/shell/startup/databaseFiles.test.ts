/*
 * Checks the records of database files against real files, a real local database and a running
 * test server. The tests share one location and run in order: the first leaves a single `File`
 * row, and the upload tests build on it.
 */
import { DatabaseSync } from "node:sqlite";
import { afterAll, beforeAll, expect, it } from "vitest";
import { FILE_TYPES } from "../../core/constants";
import { setContextInfo } from "../../core/context";
import { dbManager } from "../../database";
import { sqlite } from "../../platform/sqlite";
import { syncUp } from "../../sync/engine/syncUp";
import { uploadDatabase } from "../../sync/files/uploadDatabase";
import { startLocation, type RunningLocation } from "../../testing/runningLocation.node";
import { syncDbWithOnDiskDatabaseFiles } from "./databaseFiles";

let location: RunningLocation;
let name: string;
let backup: string;

beforeAll(async () => {
  location = await startLocation();
  name = `${location.locationId}.db`;
  backup = `backup_1_${name}`;
  const { deviceId } = location.connection.credentials;
  // The function under test takes the ids for new rows from this context.
  setContextInfo({ deviceId, locationId: location.locationId });
});
afterAll(() => location.stop());

const readFiles = async () =>
  (await dbManager.runReadQuery("SELECT local FROM File ORDER BY local")).map(({ local }) => local);
const readMarks = () => location.write.getRepository("DirtyEvent").find();

it("names each database on the device once, and forgets those that are gone", async () => {
  // A second database file, made from the first, stands beside it under a backup name.
  await dbManager.copyDBToBackup(name).then((copy) => sqlite.move(copy, backup));
  await syncDbWithOnDiskDatabaseFiles();
  await syncDbWithOnDiskDatabaseFiles();
  // Which name comes first depends on the location's id, so the expected list is sorted like the
  // query.
  expect(await readFiles()).toEqual([name, backup].sort());
  // One mark for each new row: the second run found both names recorded and added nothing.
  expect(await readMarks()).toHaveLength(2);
  await sqlite.remove(backup);
  const files = location.write.getRepository("File");
  // One row isn't a database and must stay. The other names a database that isn't on the device
  // and must go.
  for (const local of ["notes.txt", "gone.db"]) files.create({ type: FILE_TYPES.SUPPORT_INFORMATION, local });
  await files.save({ skipDirtyEvents: true });
  await syncDbWithOnDiskDatabaseFiles();
  expect(await readFiles()).toEqual([name, "notes.txt"]);
  // The mark of the backup went with its row, so just the one for the current database is left to
  // send.
  expect(await readMarks()).toHaveLength(1);
  // The copy that is uploaded below must list the database alone.
  await dbManager.runWriteQuery("DELETE FROM File WHERE local = 'notes.txt'");
});

it.each(["before", "after"])("support gets a copy %s the server knows of the database", async (when) => {
  if (when === "after") await syncUp(location.write, await readMarks());
  expect(await uploadDatabase(name, "settings")).toBe(true);
  await syncUp(location.write, await readMarks());
  const [known] = location.server.database().query("SELECT s3File, uploaded FROM File WHERE local = ?", name);
  expect(known).toMatchObject({ uploaded: 1 });
  const copy = new DatabaseSync(location.storedFile(known?.s3File), { readOnly: true });
  // The stored file opens as a database and contains the row that describes itself.
  expect(copy.prepare("SELECT local FROM File").all()).toEqual([{ local: name }]);
  copy.close();
});

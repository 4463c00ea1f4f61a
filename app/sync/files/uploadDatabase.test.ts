import { DatabaseSync } from "node:sqlite";
import { afterEach, beforeEach, expect, test } from "vitest";
import { FILE_TYPES } from "../../core/constants";
import { sqlite } from "../../platform/sqlite";
import { startLocation, type RunningLocation } from "../../testing/runningLocation.node";
import { uploadDatabase } from "./uploadDatabase";

let location: RunningLocation;
let fileName: string;

beforeEach(async () => {
  location = await startLocation();
  fileName = `${location.locationId}.db`;
});
afterEach(() => location.stop());

const record = async () => {
  const files = location.write.getRepository("File");
  files.create({ type: FILE_TYPES.SUPPORT_INFORMATION, local: fileName, fileExtension: "db", uploaded: 0 });
  await files.save();
};
const uploaded = async () => location.write.getRepository("File").findOne({ where: { uploaded: 1 } });

test("support gets a whole copy of the database in use, and none stays behind", async () => {
  await record();
  expect(await uploadDatabase(fileName, "settings")).toBe(true);
  const row = await uploaded();
  const copy = new DatabaseSync(location.storedFile(row?.s3File), { readOnly: true });
  expect(copy.prepare("SELECT local, uploaded FROM File").all()).toMatchObject([
    { local: fileName, uploaded: 0 },
  ]);
  copy.close();
  expect(await sqlite.list()).toEqual([fileName]);
});

test("says when the copy did not arrive, and makes none of a file that it cannot name", async () => {
  await record();
  location.server.faults.add({ kind: "fail", status: 403, path: "/files/", times: 1 });
  expect(await uploadDatabase(fileName, "settings")).toBe(false);
  expect([await uploaded(), await sqlite.list()]).toEqual([null, [fileName]]);
  await record();
  await expect(uploadDatabase(fileName, "settings")).rejects.toThrow(
    `expected 1 record in db for file ${fileName}, found 2`,
  );
});

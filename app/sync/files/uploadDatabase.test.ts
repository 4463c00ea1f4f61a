/*
 * Calls `uploadDatabase` on the database that the location is using and inspects the file that
 * reaches the store, the live database and the list of database files on the device. Success must
 * leave the live data as it was, and neither success nor a failed transfer may leave a copy
 * behind.
 */
import { readFileSync } from "node:fs";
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

/**
 * The upload finds its File row by this name and expects exactly one that is still to be sent.
 */
const record = async () => {
  const files = location.write.getRepository("File");
  files.create({ type: FILE_TYPES.SUPPORT_INFORMATION, local: fileName, fileExtension: "db", uploaded: 0 });
  await files.save();
};
const uploaded = async () => location.write.getRepository("File").findOne({ where: { uploaded: 1 } });

test("support gets a whole copy of the database in use without anybody's PIN, and none stays behind", async () => {
  await record();
  const people = location.write.getRepository("Person");
  // So long that no made-up id holds the same digits by chance.
  const pins = Array.from({ length: 500 }, (_, at) => `${803_517_000_000_000 + at}`);
  for (const pin of pins) people.upsert({ firstName: "Ana", pin });
  await people.save();
  expect(await uploadDatabase(fileName, "settings")).toBe(true);
  const row = await uploaded();
  const file = location.storedFile(row?.s3File);
  // The PINs differ only in their last three digits, so this common beginning stands for all 500.
  expect(readFileSync(file, "latin1")).not.toContain("803517000000");
  expect((await people.find()).map(({ pin }) => pin)).toEqual(pins);
  const copy = new DatabaseSync(file, { readOnly: true });
  expect(copy.prepare("SELECT count(*) AS count FROM Person").get()).toEqual({ count: pins.length });
  // The copy was made before the transfer ended, so its own row still says that nothing was
  // uploaded.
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
  // After the refused transfer the row remains unsent, which is why the next `record` makes it
  // two.
  expect([await uploaded(), await sqlite.list()]).toEqual([null, [fileName]]);
  await record();
  // Two rows for one name reject the call, whereas a failed transfer only returns false.
  await expect(uploadDatabase(fileName, "settings")).rejects.toThrow(
    `expected 1 record in db for file ${fileName}, found 2`,
  );
});

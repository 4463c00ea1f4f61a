/*
 * Tests which file names count as a location's database, and how databases and backups are listed
 * for people. The second test writes real rows through `openFile`, so it also shows that a backup
 * can be opened and read.
 */
import { afterEach, expect, test } from "vitest";
import { setContextInfo } from "../core/context";
import { fromSeconds } from "../core/time";
import { sqlite } from "../platform/sqlite";
import { backupDB, checkIsDbFilename, findExistingDatabases } from "./files";
import { openFile, releaseFile } from "./openFiles";

/**
 * Both are 32 hexadecimal digits, as the name check demands.
 */
const [HERE, THERE] = ["d".repeat(32), "e".repeat(32)];

afterEach(async () => {
  // The listing is compared as a whole, so a file left by another test would break it.
  for (const name of await sqlite.list()) await sqlite.remove(name);
});

test.each([
  [`${HERE}.db`, true],
  [`${HERE}.db-wal`, true],
  [`backup_1_${HERE}.db`, false],
  [`${HERE.toUpperCase()}.db`, false],
  [`../${HERE}.db`, false],
])("%s is a location's database: %s", (name, expected) => expect(checkIsDbFilename(name)).toBe(expected));

test("names the databases on the device for people; a backup of an open one holds its rows", async () => {
  setContextInfo({ locationId: HERE });
  for (const id of [HERE, THERE]) {
    const database = await openFile(`${id}.db`);
    await database.batch([["CREATE TABLE Memo (text)"], ["INSERT INTO Memo VALUES ('kept')"]]);
  }
  await releaseFile(`${THERE}.db`);
  const backup = await backupDB(`${HERE}.db`, false);
  await releaseFile(`${HERE}.db`);
  // The second part of the backup's name is its time in milliseconds.
  const time = fromSeconds(Number(backup.split("_")[1]) / 1000).format("MMM DD, YYYY h:mm A");
  // The order is that of the file names: "b" comes before "d" and "e".
  expect(await findExistingDatabases()).toEqual([
    { filename: backup, name: `Backup made ${time}` },
    { filename: `${HERE}.db`, name: "Current" },
    { filename: `${THERE}.db`, name: `Location ${THERE}` },
  ]);
  const copy = await openFile(backup);
  expect(await copy.batch([["SELECT text FROM Memo"]])).toMatchObject([{ rows: [{ text: "kept" }] }]);
  await releaseFile(backup);
});

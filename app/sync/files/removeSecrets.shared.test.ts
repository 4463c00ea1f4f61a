/*
 * Builds a small database with each kind of secret, runs `removeSecrets` on the closed file and
 * searches its raw bytes for leftovers. The same search succeeds beforehand, which shows that it
 * can find them.
 */
import { expect, test } from "vitest";
import { sqlite } from "../../platform/sqlite";
import { removeSecrets } from "./removeSecrets";

const FILE = "backup.db";
const people = Array.from({ length: 500 }, (_, at) => [`${at}`, "Ana", `${8_035_170_000 + at}`]);

const readText = async () => new TextDecoder("latin1").decode(await sqlite.bytes(FILE));

test("of PINs, push tokens, passwords and signatures nothing stays anywhere in the file, and the rest does", async () => {
  const database = await sqlite.open(FILE);
  await database.batch([
    ["CREATE TABLE Person (id TEXT PRIMARY KEY, firstName TEXT, pin TEXT)"],
    ["CREATE TABLE Device (id TEXT, pushToken TEXT)"],
    ["INSERT INTO Device VALUES ('d', 'secret of a device')"],
    ["CREATE TABLE SensorHub (id TEXT, password TEXT, passwordSalt TEXT)"],
    ["INSERT INTO SensorHub VALUES ('h', 'secret digest', 'secret salt')"],
    ["CREATE TABLE FileUpload (id TEXT PRIMARY KEY, place TEXT NOT NULL)"],
    ["INSERT INTO FileUpload VALUES ('f', 'secret signature')"],
  ]);
  await database.writeRows([{ sql: "INSERT INTO Person VALUES (?, ?, ?)", rows: people }]);
  await database.close();
  // Demands both a PIN and a "secret" text, in either order, so that the later absence means
  // something.
  expect(await readText()).toMatch(/803517[^]*secret|secret[^]*803517/);
  await removeSecrets(FILE);
  expect(await readText()).not.toMatch(/803517|secret/);
  const copy = await sqlite.open(FILE);
  // The tables are joined without a condition: 500 × 1 × 1 = 500. Losing the single row of Device
  // or SensorHub would give 0.
  const [left] = await copy.batch([["SELECT count(*) AS count FROM Person, Device, SensorHub"]]);
  expect(left?.rows).toEqual([{ count: people.length }]);
  await copy.close();
  await sqlite.remove(FILE);
});

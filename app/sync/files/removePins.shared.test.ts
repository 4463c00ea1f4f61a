/*
 * Fills a database with people, runs `removePins` on the closed file and searches its raw bytes,
 * because a query would not show what remains in unused pages.
 */
import { expect, test } from "vitest";
import { sqlite } from "../../platform/sqlite";
import { removePins } from "./removePins";

const FILE = "backup.db";
/**
 * The PINs run from 8035170000 to 8035170499, so one search for "803517" finds any of them.
 */
const people = Array.from({ length: 500 }, (_, at) => [`${at}`, "Ana", `${8_035_170_000 + at}`]);

/**
 * Latin-1 gives each byte one character, so binary content can't break the search.
 */
const readText = async () => new TextDecoder("latin1").decode(await sqlite.bytes(FILE));

test("of people's PINs nothing stays anywhere in the file, and the people do", async () => {
  const database = await sqlite.open(FILE);
  await database.batch([["CREATE TABLE Person (id TEXT PRIMARY KEY, firstName TEXT, pin TEXT)"]]);
  await database.writeRows([{ sql: "INSERT INTO Person VALUES (?, ?, ?)", rows: people }]);
  await database.close();
  expect(await readText()).toContain("803517");
  await removePins(FILE);
  expect(await readText()).not.toContain("803517");
  const copy = await sqlite.open(FILE);
  const [left] = await copy.batch([["SELECT count(*) AS count FROM Person"]]);
  expect(left?.rows).toEqual([{ count: people.length }]);
  await copy.close();
  await sqlite.remove(FILE);
});

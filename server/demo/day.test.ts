import { afterEach, beforeEach, expect, test } from "vitest";
import { runDemo } from ".";
import { ListInstance } from "../../app/database/entities";
import { LocationDatabase } from "../data/locationDatabase";
import { places } from "./content/places";
import { locationIdOf, personIdOf, templateIdOf } from "./location";
import { createWriter } from "./rows";

/** A time in the week of the tests, which begins on Monday, March 9. */
const at = (date: number, hour: number) => new Date(2026, 2, date, hour).getTime() / 1000;

let now = 0;
let database: LocationDatabase;
let keepUp: ReturnType<typeof runDemo>;
/** Starts the server, with the data that are there. */
const start = () => void (keepUp = runDemo(locationIdOf(places[0]?.name ?? ""), database, () => now * 1000));

beforeEach(() => {
  now = at(11, 9);
  database = new LocationDatabase(":memory:", () => now * 1000);
  start();
  keepUp();
});
afterEach(() => database.close());

/** When lists appear that are still to do. */
const readOpen = (title: string) =>
  database
    .query(
      "SELECT displayTime FROM ListInstance WHERE listId = ? AND completionTime IS NULL ORDER BY displayTime",
      templateIdOf({ title }),
    )
    .map(({ displayTime }) => Number(displayTime));

test.each([
  ["for 5 AM, which nobody has done", at(11, 5), at(11, 8)],
  ["for Saturday", at(14, 5), null],
])("a list that somebody has planned %s keeps no other one away", (_, displayTime, expireTime) => {
  const listId = templateIdOf({ title: "Cooling log" });
  const plan = {
    listId,
    displayTime,
    expireTime,
    createPersonId: personIdOf("Maria Alvarez"),
    isTopLevel: 1,
  };
  createWriter(database)(ListInstance, { id: "planned", ...plan });
  const readOpen = () =>
    database.query(
      "SELECT id FROM ListInstance WHERE listId = ? AND completionTime IS NULL AND id <> 'planned'",
      listId,
    );
  const [open] = readOpen();
  database.query("UPDATE ListInstance SET completionTime = ? WHERE id = ?", now, open?.id ?? null);
  keepUp();
  expect(readOpen()).toHaveLength(1);
});

test("what was due while the server slept has been done, unless a tablet tells of it first", () => {
  const TITLE = "Cooler and freezer temperatures";
  const times = (date: number) => [at(date, 4), at(date, 10), at(date, 16)];
  const sleepUntil = (time: number) => {
    now = time;
    start();
    keepUp();
  };
  const left = [at(11, 10), at(11, 16)];
  expect(readOpen(TITLE)).toEqual([...left, ...times(12)]);

  sleepUntil(at(13, 1));
  database.query(
    `UPDATE ItemResult SET completionTime = ? WHERE sortOrder = 0 AND listInstanceId =
      (SELECT id FROM ListInstance WHERE listId = ? AND displayTime = ?)`,
    at(12, 12),
    templateIdOf({ title: TITLE }),
    at(12, 10),
  );
  now += 60;
  keepUp();
  const open = [...left, at(12, 10), ...times(13), ...times(14)];
  expect(readOpen(TITLE)).toEqual(open);

  // Nobody has done the next ones either, but the server was awake.
  sleepUntil(at(13, 22));
  now += 60;
  keepUp();
  expect(readOpen(TITLE)).toEqual(open);
});

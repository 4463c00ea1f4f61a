/*
 * Tests how the demo server keeps its lists up to date over a week, including days on which it did
 * not run. Each test gets a fresh database in memory and a clock that it moves by assigning `now`.
 * Calling `start` again on the same database imitates a restart, and `keepUp` then lets the server
 * catch up. The tests look at the rows that result.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { runDemo } from ".";
import { ItemResult, ListInstance } from "../../app/database/entities";
import { LocationDatabase } from "../data/locationDatabase";
import { tableOf } from "../data/tables";
import { storeRows } from "../sync/syncUp";
import { places } from "./content/places";
import { locationIdOf, personIdOf, templateIdOf } from "./location";
import { createWriter } from "./rows";

/** A time in the week of the tests, which begins on Monday, March 9. */
const at = (date: number, hour: number) => new Date(2026, 2, date, hour).getTime() / 1000;

/**
 * In seconds, while the clocks handed out give milliseconds. They read it at each call, so
 * assigning it moves time for the database and the running demo at once.
 */
let now = 0;
let database: LocationDatabase;
/**
 * Belongs to the latest `start`, which replaces it.
 */
let keepUp: ReturnType<typeof runDemo>;
/** Starts the server, with the data that are there. */
const start = () => void (keepUp = runDemo(locationIdOf(places[0]?.name ?? ""), database, () => now * 1000));

beforeEach(() => {
  // Wednesday at 9 AM. It has to be set before the database and the demo get to read the clock.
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

// At 9 AM the first plan has expired, at 8, and the second is still to appear. Neither is open, so
// neither may count as the one open list.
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
  // Hides the outer `readOpen`, and leaves the planned list out so that only lists made by the
  // server count.
  const readOpen = () =>
    database.query(
      "SELECT id FROM ListInstance WHERE listId = ? AND completionTime IS NULL AND id <> 'planned'",
      listId,
    );
  const [open] = readOpen();
  // Completes the server's own list, so that only the planned one is left to do.
  database.query("UPDATE ListInstance SET completionTime = ? WHERE id = ?", now, open?.id ?? null);
  keepUp();
  expect(readOpen()).toHaveLength(1);
});

const TITLE = "Cooler and freezer temperatures";
const timesOn = (date: number) => [at(date, 4), at(date, 10), at(date, 16)];
/**
 * Runs the server twice after the gap, on waking and an hour later, so that a sleep until 15:00
 * ends at 16:00.
 */
const sleepUntil = (time: number) => {
  now = time;
  start();
  keepUp();
  now += 3600;
  keepUp();
};

test("only lists that no tablet can have were done while the server slept", () => {
  // On Wednesday the server has made lists up to Thursday, so tablets may have these five.
  const onTablets = [at(11, 10), at(11, 16), ...timesOn(12)];
  expect(readOpen(TITLE)).toEqual(onTablets);
  sleepUntil(at(14, 15));
  // Thursday's lists stay open although they are long past. Friday's, and Saturday's of 4 and 10,
  // were made only after the sleep and are not open.
  expect(readOpen(TITLE)).toEqual([...onTablets, at(14, 16), ...timesOn(15)]);
});

test("what a tablet tells of a day without the server stands, in submitted lists and in others", () => {
  const readList = (displayTime: number) => {
    const [list = {}] = database.query(
      "SELECT * FROM ListInstance WHERE listId = ? AND displayTime = ?",
      templateIdOf({ title: TITLE }),
      displayTime,
    );
    const items = database.query(
      "SELECT * FROM ItemResult WHERE listInstanceId = ? ORDER BY sortOrder",
      list.id ?? null,
    );
    return { list, items };
  };
  // Read before the sleep, as a tablet would have them.
  const [submitted, begun] = [readList(at(12, 4)), readList(at(12, 10))];
  sleepUntil(at(13, 1));

  const personId = personIdOf("Maria Alvarez");
  const answer = { resultDouble: 35.5, personId, completionTime: at(12, 11), updateTime: at(12, 11) };
  const submission = { completionTime: at(12, 11), submitTime: at(12, 11), submitPersonId: personId };
  // The first list is answered in full and submitted. Of the second, only two items are.
  const rows = [
    ...submitted.items.map((item) => ({ ...item, ...answer, swept: 1 })),
    ...begun.items.slice(0, 2).map((item) => ({ ...item, ...answer })),
  ];
  storeRows(
    database,
    [
      { table: tableOf(ListInstance), rows: [{ ...submitted.list, ...submission }] },
      { table: tableOf(ItemResult), rows },
    ],
    { deviceId: "tablet" },
  );
  keepUp();
  expect(readList(at(12, 4))).toMatchObject({
    list: submission,
    items: submitted.items.map(() => answer),
  });
  const { list, items } = readList(at(12, 10));
  expect(list.completionTime).toBeNull();
  // The four items that the tablet did not answer stay empty, and their list stays open.
  expect(items.map(({ resultDouble }) => resultDouble)).toEqual([35.5, 35.5, null, null, null, null]);
});

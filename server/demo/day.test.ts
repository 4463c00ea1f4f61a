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

beforeEach(() => {
  now = at(11, 9);
  database = new LocationDatabase(":memory:", () => now * 1000);
  keepUp = runDemo(locationIdOf(places[0]?.name ?? ""), database, () => now * 1000);
  keepUp();
});
afterEach(() => database.close());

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

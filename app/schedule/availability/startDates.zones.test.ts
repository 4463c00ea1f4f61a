/*
 * Pins down on which day an exception starts when it replaces one in force or has not begun yet.
 * The first table runs in five time zones with a driven clock, and the second calls the repetition
 * search directly. Days are written as text and become timestamps only inside a test, because
 * their value depends on the zone set there. Results are turned back into local dates and times,
 * so a start that is off by an hour fails too.
 */
import { afterEach, describe, expect, test, vi } from "vitest";
import { fromSeconds, onLocalDay } from "../../core/time";
import { WeekdayNumber } from "../../core/time/calendar";
import { driveClock } from "../../testing/clock";
import { determineReplacementStartTimestamp, determineStartTimestampBasedOnRepetition } from "./startDates";

const { Friday, Monday, Sunday } = WeekdayNumber;

const time = driveClock();
// Without this the last zone would leak into the tests below, which set none.
afterEach(() => vi.unstubAllEnvs());

const at = (day: string) => onLocalDay(day).unix();
/**
 * Lets a missing start through, so that it can be compared like a date.
 */
const read = (timestamp: number | undefined) =>
  timestamp === undefined ? undefined : fromSeconds(timestamp).format("YYYY-MM-DD HH:mm");

// In each of these the clocks change on another day or hour, or never.
describe.each(["America/New_York", "Europe/Berlin", "Asia/Tokyo", "Pacific/Auckland", "Asia/Beirut"])(
  "in %s",
  (zone) => {
    // The columns are the former start, its number of weeks, today and the expected start. With 2
    // weeks from Friday 5 March, the weeks of 1, 15 and 29 March are covered: 22 March has to wait
    // until the 29th, while 17 March can start at once.
    test.each([
      ["with an exception of every week", "2027-03-05", 1, "2027-03-10", "2027-03-10"],
      ["in a week of it, before its day", "2027-03-05", 2, "2027-03-17", "2027-03-17"],
      ["in a week of it, after its day", "2027-03-05", 2, "2027-03-20", "2027-03-20"],
      ["at the end of such a week", "2027-03-05", 2, "2027-03-21", "2027-03-21"],
      ["in another week", "2027-03-05", 2, "2027-03-22", "2027-03-29"],
      ["on the eve of its week", "2027-03-05", 2, "2027-03-28", "2027-03-29"],
      ["in the third week", "2027-03-05", 3, "2027-03-24", "2027-03-24"],
      ["two weeks before the next one", "2027-03-05", 3, "2027-03-29", "2027-04-12"],
      ["a week before the next one", "2027-03-05", 3, "2027-04-05", "2027-04-12"],
      ["on the day after a Sunday of it", "2027-03-07", 2, "2027-03-08", "2027-03-15"],
      ["on the day before a Monday of it", "2027-03-01", 2, "2027-03-14", "2027-03-15"],
      ["half a year later", "2026-10-02", 2, "2027-04-02", "2027-04-02"],
      ["half a year and a week later", "2026-10-02", 2, "2027-04-09", "2027-04-12"],
    ])("%s, a changed exception keeps its weeks", (_name, began, frequency, today, expected) => {
      // Has to come before the first call of `at`, which reads the zone.
      vi.stubEnv("TZ", zone);
      for (const hour of [0, 12, 23]) {
        time.set(onLocalDay(today).hour(hour).valueOf());
        expect(read(determineReplacementStartTimestamp(at(began), frequency, frequency))).toBe(
          read(at(expected)),
        );
        // Another number of weeks gives up the old rhythm, so today is expected even in a week
        // that the old one skips.
        expect(read(determineReplacementStartTimestamp(at(began), frequency + 1, frequency))).toBe(
          read(at(today)),
        );
      }
    });
  },
);

// The fifth of March is a Friday.
test.each([
  ["on its day", "2027-03-01", [Friday], "2027-03-05"],
  ["on its new day", "2027-03-01", [Sunday, Monday], "2027-03-07"],
  ["on its new day, which comes earlier in the week", "2027-03-01", [Monday], "2027-03-15"],
  ["in its weeks, where its day has passed", "2027-03-06", [Friday], "2027-03-19"],
  ["without a day", "2027-03-01", [], undefined],
])("an exception that has not begun starts %s", (_name, firstDay, days, expected) => {
  // The weeks of 1 and 15 March count. The search begins no earlier than the former start on the
  // 5th, so Monday the 1st is out of reach and the 15th is next.
  const repetition = { days, frequency: 2, type: "weeks" } as const;
  const choose = (start?: number) =>
    determineStartTimestampBasedOnRepetition(at(firstDay), start, repetition);
  expect(read(choose(at("2027-03-05")))).toBe(expected && read(at(expected)));
  // Without a former start there is nothing to count weeks from, whatever the days are.
  expect(choose()).toBeUndefined();
});

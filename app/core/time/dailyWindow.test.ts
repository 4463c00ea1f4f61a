/*
 * Asks for the period around a time for a window from 22:00 to 02:00, which has to be looked for
 * on the day before as well.
 */
import { expect, test } from "vitest";
import { onDayInZone } from ".";
import { findPeriodOfDay } from "./dailyWindow";

const zone = "America/New_York";
const at = (time: string) => onDayInZone(time, zone).unix();
const night = { startTime: "22:00:00", endTime: "02:00:00" };

// The 9th of March 2026 is a Monday. The clocks change in the night before the 8th is over.
test.each([
  ["on its day, from its first second on", "2026-03-09 22:00:00", ["MONDAY"], "2026-03-10 02:00:00"],
  [
    "after midnight it is still that of the day before",
    "2026-03-10 01:00:00",
    ["MONDAY"],
    "2026-03-10 02:00:00",
  ],
  ["not in the night before", "2026-03-09 01:00:00", ["MONDAY"], null],
  ["no days mean all", "2026-03-11 23:00:00", [], "2026-03-12 02:00:00"],
  ["over after its last second", "2026-03-10 02:00:01", ["MONDAY"], null],
  ["a night without two o'clock", "2026-03-08 01:30:00", ["SATURDAY"], "2026-03-08 03:00:00"],
] as const)("a window past midnight: %s", (_, time, daysOfTheWeek, end) => {
  // Only the end is compared, and null stands for no period. In the last row 02:00 is skipped, so
  // the window closes at 03:00, the same moment.
  expect(findPeriodOfDay({ ...night, daysOfTheWeek }, at(time), zone)?.end ?? null).toBe(end && at(end));
});

/*
 * Checks steps and moves between days in New York, on ordinary days and on those when the clocks
 * change. Results are printed with their UTC offset, since that alone tells the two one o'clocks
 * in autumn apart.
 */
import { afterEach, expect, test, vi } from "vitest";
import { type DateTime, onLocalDay } from "../../core/time";
import { findMeantTime } from "./meantTime";
import { moveToDay, shiftTime } from "./shiftTime";
import { getOtherHalf } from "./typedTime";

afterEach(() => vi.unstubAllEnvs());

const hourLater = (date: DateTime) => shiftTime(date, 60);
const hourEarlier = (date: DateTime) => shiftTime(date, -60);
/**
 * Nothing is typed, so the minutes stay and just the half of the day changes.
 */
const changeHalfOfDay = (date: DateTime) =>
  findMeantTime(date, { time: date, half: getOtherHalf(date) }, { hasDay: false });

test.each<readonly [string, (date: DateTime) => DateTime, readonly string[]]>([
  ["2026-03-11 23:30", hourLater, ["11 00:30 -04:00"]],
  ["2026-03-11 00:10", hourEarlier, ["11 23:10 -04:00"]],
  ["2026-03-11 13:30", changeHalfOfDay, ["11 01:30 -04:00"]],
  // On this day there is no two o'clock.
  ["2026-03-08 03:30", hourEarlier, ["8 01:30 -05:00"]],
  ["2026-03-08 01:30", changeHalfOfDay, ["8 13:30 -04:00"]],
  // On this day one o'clock comes twice.
  ["2026-11-01 00:30", hourLater, ["1 01:30 -04:00", "1 01:30 -05:00", "1 02:30 -05:00"]],
])("steps from %s", (start, step, expected) => {
  // Has to come before `onLocalDay`, which reads its text as local time.
  vi.stubEnv("TZ", "America/New_York");
  let date = onLocalDay(start);
  // Each step starts from the result of the one before, and the number of expected times decides
  // how many steps are taken.
  const times = expected.map(() => (date = step(date)).format("D HH:mm Z"));
  expect(times).toEqual(expected);
});

// In the last row 02:15 doesn't exist on the new day, so it becomes 03:15.
test.each([
  ["2026-03-07 09:00:00", "2026-03-08", "8 09:00:00 -04:00"],
  ["2026-10-31 23:59:59", "2026-11-01", "1 23:59:59 -05:00"],
  ["2026-03-07 02:15:00", "2026-03-08", "8 03:15:00 -04:00"],
])("%s keeps its time of day on %s", (time, day, expected) => {
  vi.stubEnv("TZ", "America/New_York");
  expect(moveToDay(onLocalDay(time), onLocalDay(day)).format("D HH:mm:ss Z")).toBe(expected);
});

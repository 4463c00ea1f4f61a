/*
 * Checks when a schedule counts as turning alerts off, and how schedules and periods are put into
 * words. The functions read the current time themselves, so a test sets the driven clock before it
 * asks. Hours past 24 belong to the days after that Wednesday: 25 is one o'clock on Thursday
 * morning.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../../testing/clock";
import { atHour } from "../../../testing/shifts";
import {
  type AlertSchedule,
  formatTimeRange,
  getAlertTypesText,
  getCurrentPeriod,
  getProgress,
  getScheduleText,
} from "./schedules";

// Hours count from the midnight at which a Wednesday begins.
const clock = driveClock();
/**
 * The clock takes milliseconds, while atHour gives unix seconds like the periods it is compared
 * with.
 */
const setHour = (hour: number) => clock.set(atHour(hour) * 1000);

/**
 * The end is earlier in the day than the start, so the window runs past midnight, from hour 22 to
 * hour 26.
 */
const nightly = { type: "repeating", id: "1", startTime: "22:00:00", endTime: "02:00:00" } as const;
const HOUR = 3600;

// A weekday names the day on which a window begins. At hour 25 it is Thursday, yet the window of
// WEDNESDAY still runs, while that of THURSDAY only begins at hour 46.
test.each([
  ["as it begins", [], 22, [22, 26]],
  ["before midnight", [], 23, [22, 26]],
  ["after midnight", [], 25, [22, 26]],
  ["as it ends", [], 26, [22, 26]],
  ["after its end", [], 26 + 1 / HOUR, null],
  ["in the night that began on its weekday", ["WEDNESDAY"], 25, [22, 26]],
  ["in the night after that", ["WEDNESDAY"], 47, null],
  ["in the morning of its weekday", ["THURSDAY"], 25, null],
])("alerts that are off from ten to two: %s", (_when, daysOfTheWeek, hour, window) => {
  setHour(hour);
  const period = window && { start: atHour(window[0]!), end: atHour(window[1]!) };
  expect(getCurrentPeriod({ ...nightly, daysOfTheWeek }, null)).toEqual(period);
});

test("a window goes by the clocks of the location", () => {
  // It is 10:30 PM on Wednesday in Denver, six hours behind UTC, where Thursday has already begun.
  clock.set(Date.UTC(2026, 2, 12, 4, 30));
  const period = getCurrentPeriod({ ...nightly, daysOfTheWeek: ["WEDNESDAY"] }, "America/Denver");
  expect(period?.start).toBe(Date.UTC(2026, 2, 12, 4) / 1000);
});

test("a temporary schedule holds from its first second to its last", () => {
  const schedule: AlertSchedule = {
    type: "temporary",
    id: "1",
    startTimestamp: atHour(9),
    endTimestamp: atHour(11),
    readingTypes: ["TEMPERATURE", "DISCONNECT"],
  };
  // The outer two are one second outside the schedule; both ends themselves still count.
  const states = [9 - 1 / HOUR, 9, 11, 11 + 1 / HOUR].map((hour) => {
    setHour(hour);
    return getCurrentPeriod(schedule, null) !== null;
  });
  expect(states).toEqual([false, true, true, false]);
  expect(getScheduleText(schedule)).toBe("Mar 11 at 9:00 AM - Mar 11 at 11:00 AM");
  expect(getAlertTypesText(schedule)).toBe("Temperature, Disconnect");
});

test.each([
  [[], "Every day, 10:00 PM – 2:00 AM"],
  [["MONDAY", "WEDNESDAY"], "Every Mon, Wed, 10:00 PM – 2:00 AM"],
])("a repeating schedule on %j", (daysOfTheWeek, text) => {
  expect(getScheduleText({ ...nightly, daysOfTheWeek })).toBe(text);
});

test.each([
  [2, "9:00 AM to 11:00 AM"],
  [50, "Mar 11 at 9:00 AM to Mar 13 at 11:00 AM"],
])("a period of %i hours names its days only where it needs them", (hours, text) => {
  // 9 + 50 is hour 59, which is 11 AM two days later.
  expect(formatTimeRange({ start: atHour(9), end: atHour(9 + hours) })).toBe(text);
});

test("the ring fills while a period passes", () => {
  // Hour 8 would give -0.5 and hour 13 would give 2, so the first and last show that the result
  // stays within 0 and 1.
  const parts = [8, 10, 13].map((hour) => {
    setHour(hour);
    return getProgress({ start: atHour(9), end: atHour(11) });
  });
  expect(parts).toEqual([0, 0.5, 1]);
});

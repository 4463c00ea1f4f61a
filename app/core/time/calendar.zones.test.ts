/*
 * Checks month grids, named ranges and week starts against days where the device, the zone and the
 * language disagree about the calendar. Ranges are counted from now, so a test sets the driven
 * clock before it asks for one. Where the device's own zone matters, TZ is stubbed, and the hook
 * further down restores it after each test.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { fromSeconds, loadDateLanguage, setDateLanguage } from ".";
import { driveClock } from "../../testing/clock";
import { CALENDAR_EVALUATORS, calculateMonths, getDisplayTimeRange, startOfWeek } from "./calendar";

/**
 * Months count from 1 here and from 0 in Date, so on(2027, 1, 31) is January 31, at midnight on
 * the device.
 */
const on = (...date: readonly [number, number, number]) =>
  fromSeconds(new Date(date[0], date[1] - 1, date[2]).getTime() / 1000);

test("gives whole months between two days, with their weeks", () => {
  const months = calculateMonths(on(2027, 1, 31), on(2027, 3, 1));
  expect(months.map(({ month }) => month.format("MMMM YYYY"))).toEqual([
    "January 2027",
    "February 2027",
    "March 2027",
  ]);
  // Weeks run from Sunday: January 1, 2027 is a Friday, so five empty places come before it.
  expect(months[0]?.weeks[0]).toEqual(["", "", "", "", "", 1, 2]);
  expect(months[1]?.weeks).toHaveLength(5);
  expect(months[1]?.weeks.at(-1)).toEqual([28, "", "", "", "", "", ""]);
  // An end before the start still gives one month, not an empty list.
  expect(calculateMonths(on(2027, 3, 5), on(2026, 1, 1))).toHaveLength(1);
});

const time = driveClock();

// In the first row 05:30Z is still 23:30 on March 8 in Denver. That day begins at UTC-7 and ends
// at UTC-6, so it has 23 hours.
test.each([
  ["TODAY", "America/Denver", "2026-03-09T05:30Z", "2026-03-08T07:00Z", "2026-03-09T05:59:59Z"],
  ["YESTERDAY", "America/Denver", "2026-03-09T12:00Z", "2026-03-08T07:00Z", "2026-03-09T05:59:59Z"],
  ["LAST_7_DAYS", "America/Denver", "2026-03-10T12:00Z", "2026-03-04T07:00Z", "2026-03-11T05:59:59Z"],
  ["LAST_MONTH", "America/Denver", "2026-03-31T12:00Z", "2026-02-01T07:00Z", "2026-03-01T06:59:59Z"],
  ["TODAY", "Pacific/Auckland", "2026-06-01T13:00Z", "2026-06-01T12:00Z", "2026-06-02T11:59:59Z"],
] as const)("%s in %s at %s begins and ends with the days there", (key, zone, now, start, end) => {
  time.set(Date.parse(now));
  expect(getDisplayTimeRange(CALENDAR_EVALUATORS[key], zone)).toEqual({
    start: Date.parse(start) / 1000,
    end: Date.parse(end) / 1000,
  });
});

test("a week begins on the company's day, whatever language somebody reads", async () => {
  time.set(Date.parse("2026-03-11T12:00Z"));
  await loadDateLanguage("es");
  // The language is set for the whole library, so later tests would inherit Spanish without this.
  onTestFinished(() => setDateLanguage("en"));
  const days = (name: "THIS_WEEK" | "LAST_WEEK", weekStartsOn: number | null) => {
    const { start, end } = getDisplayTimeRange(CALENDAR_EVALUATORS[name], "UTC", weekStartsOn);
    return [start, end].map((seconds) => new Date(seconds * 1000).getUTCDate());
  };
  for (const language of ["en", "es"]) {
    setDateLanguage(language);
    // March 11 is a Wednesday: this week ends with today, the last one with its seventh day.
    expect([days("THIS_WEEK", 1), days("LAST_WEEK", 1)]).toEqual([
      [9, 11],
      [2, 8],
    ]);
    // Without a day of its own the week begins on Sunday, also in Spanish, whose own weeks begin
    // on Monday.
    expect([days("LAST_WEEK", 3), days("LAST_WEEK", null)]).toEqual([
      [4, 10],
      [1, 7],
    ]);
  }
});

afterEach(() => vi.unstubAllEnvs());

test.each(["America/Los_Angeles", "Africa/Cairo", "Asia/Tokyo"])(
  "days with a change of clocks are as long as they are, also for a device in %s",
  (deviceZone) => {
    vi.stubEnv("TZ", deviceZone);
    const rangeOn = (now: string) => {
      time.set(Date.parse(now));
      const { start, end } = getDisplayTimeRange(CALENDAR_EVALUATORS.TODAY, "America/New_York");
      return [start, end].map((seconds) => new Date(seconds * 1000).toISOString().slice(0, 16));
    };
    expect(rangeOn("2026-03-07T12:00Z")).toEqual(["2026-03-07T05:00", "2026-03-08T04:59"]);
    // 23 hours, as the clocks go forward; November 1 below has 25.
    expect(rangeOn("2026-03-08T12:00Z")).toEqual(["2026-03-08T05:00", "2026-03-09T03:59"]);
    expect(rangeOn("2026-11-01T12:00Z")).toEqual(["2026-11-01T04:00", "2026-11-02T04:59"]);
  },
);

test("a week begins at midnight also on a day that doesn't", () => {
  vi.stubEnv("TZ", "Africa/Cairo");
  const noon = fromSeconds(Date.parse("2026-04-24T09:00Z") / 1000);
  expect(noon.startOf("day").format("HH:mm")).toBe("01:00");
  // Cairo skips midnight on April 24. The 01:00 at which that day begins must not be carried back
  // to Sunday the 19th.
  expect(startOfWeek(noon, 0).format("YYYY-MM-DD HH:mm")).toBe("2026-04-19 00:00");
});

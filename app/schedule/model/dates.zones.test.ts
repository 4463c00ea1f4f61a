/*
 * Checks the date rules that depend on the calendar rather than on elapsed seconds: names of weeks
 * and days, whole-day spans, and the first day for a change of availability. Each test that needs
 * a present time sets the clock first, and those about clock changes set the time zone before they
 * parse any date.
 */
import { afterEach, expect, test, vi } from "vitest";
import { WeekdayNumber } from "../../core/time/calendar";
import { getTime } from "../../core/time/serverTime";
import { driveClock } from "../../testing/clock";
import { getMinStartTimestamp } from "./companyRules";
import { areTimestampsAllDay, getFormattedEndTime, getWeekWindow, timestampToShortDate } from "./dates";

const time = driveClock();
// A zone set by one test would otherwise carry over into the next.
afterEach(() => vi.unstubAllEnvs());

const { Sunday, Monday } = WeekdayNumber;
/**
 * A text with a time but no offset is read in the local zone. A date alone would be read as UTC,
 * so callers always add a time.
 */
const at = (text: string) => new Date(text).getTime() / 1000;

// March 15 is a Sunday. It ends the week of March 9 when weeks start on Monday, but begins a new
// one when they start on Sunday.
test.each([
  ["2026-03-15", Monday, "This Week"],
  ["2026-03-09", Monday, "This Week"],
  ["2026-03-16", Monday, "Next Week"],
  ["2026-03-08", Monday, "Last Week"],
  ["2026-03-15", Sunday, "This Week"],
  ["2026-03-14", Sunday, "Last Week"],
  ["2026-03-23", Monday, "Mar 23 – Mar 29"],
  ["2026-03-01", Monday, "Feb 23 – Mar 1"],
])("on Sunday, March 15, the week of %s from weekday %i is '%s'", (day, weekStartsOn, title) => {
  time.set(Date.parse("2026-03-15T21:00"));
  expect(getWeekWindow(at(`${day}T13:00`), weekStartsOn)).toBe(title);
});

// Denver changes its clocks on March 8 and November 1, 2026, so these Wednesdays lie next to weeks
// of 167 or 169 hours. Noon leaves room for the hour gained or lost when whole days of 86,400
// seconds are added.
test.each(["2026-03-04T12:00", "2026-03-11T12:00", "2026-10-28T12:00", "2026-11-04T12:00"])(
  "weeks keep their names around a change of clocks, on %s",
  (now) => {
    vi.stubEnv("TZ", "America/Denver");
    time.set(Date.parse(now));
    const titles = [-7, 0, 7].map((days) => getWeekWindow(at(now) + days * 86_400, Sunday));
    expect(titles).toEqual(["Last Week", "This Week", "Next Week"]);
  },
);

test("only today and tomorrow go by their names", () => {
  time.set(Date.parse("2026-03-07T23:30"));
  const days = ["2026-03-07T00:00", "2026-03-08T23:59", "2026-03-09T00:00"].map(at);
  expect(days.map((day) => timestampToShortDate(day, true))).toEqual(["Today", "Tomorrow", "Mon, Mar 9"]);
  expect(timestampToShortDate(getTime() / 1000)).toBe("Sat, Mar 7");
});

// 12:59:59 shows that the last minute of an hour isn't enough: the hour must be 23 too.
test.each([
  ["2026-03-08T00:00", "2026-03-08T23:59:59", true],
  ["2026-03-08T00:00", "2026-03-10T23:59", true],
  ["2026-03-08T00:00", "2026-03-09T00:00", true],
  ["2026-03-08T00:00", "2026-03-08T12:59:59", false],
  ["2026-03-08T09:00", "2026-03-08T23:59:59", false],
])("from %s to %s is whole days: %s", (start, end, isAllDay) => {
  expect(areTimestampsAllDay(at(start), at(end))).toBe(isAllDay);
});

// Counting starts on the day after the notice. From Wednesday, March 11, seven days lead to
// Thursday, March 19, and the next Monday is March 23. From Sunday, March 15, zero days lead to
// Monday, March 16, which is itself the start of a week.
test.each([
  ["Sunday, without days of notice", "2026-03-15", 0, false, "2026-03-16"],
  ["Monday, without days of notice", "2026-03-16", 0, false, "2026-03-23"],
  ["Wednesday, with seven", "2026-03-11", 7, false, "2026-03-23"],
  ["the change of clocks", "2026-03-05", 2, false, "2026-03-09"],
  ["Wednesday, when no notice is asked for", "2026-03-11", -1, false, "2026-03-11"],
  ["Wednesday, for whoever need not give it", "2026-03-11", 7, true, "2026-03-11"],
])("on %s, availability can change from the week on that follows", (_day, now, notice, isFree, first) => {
  vi.stubEnv("TZ", "America/Denver");
  time.set(Date.parse(`${now}T15:00`));
  expect(getMinStartTimestamp(notice, isFree, Monday)).toBe(at(`${first}T00:00`));
});

test("tells an end that is not sure", () => {
  const end = at("2026-03-08T17:00");
  expect(getFormattedEndTime(end, false, false)).toBe("5:00 PM");
  expect(getFormattedEndTime(end, true, false)).toBe("5:00 PM (est.)");
  // Hidden wins over estimated.
  expect(getFormattedEndTime(end, true, true)).toBe("TBD");
});

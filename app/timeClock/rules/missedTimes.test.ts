/*
 * Checks the rules for forgotten punches in three steps: which times are accepted after the latest
 * punch, which clock-out is proposed, and which moment a typed time such as "130" stands for. The
 * first two use small numbers as unix seconds, so that the limits can be read off the punches.
 * Cases that depend on midnight or on the day use local dates in March 2026. The last table joins
 * `findLikelyTimes` with the parser and the search of the time field, so a change in any of them
 * can move its results.
 */
import { expect, it } from "vitest";
import { findMeantTime } from "../../components/time/meantTime";
import { readTypedTime } from "../../components/time/typedTime";
import { fromSeconds, onLocalDay } from "../../core/time";
import { describeMissed, findFault, findLikelyTimes, guessClockOut } from "./missedTimes";

/** Clocked in at 100, with a break from 200 to 300. */
const worked = {
  clockInTimestamp: 100,
  shiftActivities: [{ id: "lunch", startTimestamp: 200, endTimestamp: 300 }],
};
/**
 * No end, so the break is still running.
 */
const resting = { clockInTimestamp: 100, shiftActivities: [{ id: "lunch", startTimestamp: 200 }] };
const fresh = { clockInTimestamp: 100, shiftActivities: [] };
const gone = { clockInTimestamp: 100, clockOutTimestamp: 400 };
/**
 * When the form was opened, which is the latest time accepted.
 */
const OPENED = 1000;

// The number is the earliest accepted time. It is one second after the last event where two events
// can't share a time, and the event's own time where they can, as when a break begins with the
// clock-in at 100.
it.each([
  ["a clock-in", "CLOCK_IN", gone, 401],
  ["a clock-out", "CLOCK_OUT", fresh, 101],
  // An earlier clock-out would leave the break outside of the hours from which it is taken.
  ["a clock-out after a break", "CLOCK_OUT", worked, 300],
  // The break began in the fourth minute, and nobody types seconds.
  ["a clock-out in place of a break", "CLOCK_OUT", resting, 180],
  ["a first break", "BREAK_IN", fresh, 100],
  ["a second break", "BREAK_IN", worked, 301],
  ["the end of a break", "BREAK_OUT", resting, 201],
] as const)("%s makes sense after what was before it", (_name, action, punch, first) => {
  const { limits } = describeMissed(action, punch);
  const check = (time: number) => findFault(time, OPENED, limits);
  // The two wordings belong to the two kinds of limit: "must be after" and "can't be before".
  expect(check(first - 1)).toMatch(/^Date and time (must be after|can't be before)/);
  expect(check(first)).toBeNull();
  expect(check(OPENED)).toBeNull();
  expect(check(OPENED + 1)).toBe("Date and time can't be in the future");
});

// With no earlier punch the limit is 0, so even the time 1 passes.
it("nothing is before somebody's first punch", () => {
  const { limits, lastTime } = describeMissed("CLOCK_IN", null);
  expect([lastTime, findFault(1, OPENED, limits)]).toEqual([undefined, null]);
});

// In the first case the shift that ends at 100 is skipped, as a clock-out must be at least 101. In
// the second, 400 is passed over because another shift begins at that moment, while the shift from
// 601 comes after a gap of one second and no longer counts.
it.each([
  ["the end of the first shift", fresh, ["50-100", "90-400", "500-600"], 400],
  ["the end of shifts without a gap", fresh, ["90-400", "150-250", "400-600", "601-700"], 600],
  ["the end of a later shift after a break", worked, ["90-250", "270-600"], 600],
  ["the present time while a shift goes on", fresh, ["90-400", "400-1001"], OPENED],
  ["the present time without a shift", fresh, [], OPENED],
])("a forgotten clock-out begins with %s", (_name, punch, planned, time) => {
  const shifts = planned.map((shift) => {
    const [startTimestamp, endTimestamp] = shift.split("-").map(Number);
    return { id: shift, startTimestamp, endTimestamp };
  });
  expect(guessClockOut(shifts, OPENED, describeMissed("CLOCK_OUT", punch))).toBe(time);
});

// Hours count from midnight on 10 March, so 28 is four o'clock on the 11th. The first number in a
// list is a start, and each later one ends a shift and may begin the next.
it.each([
  ["that the schedule cuts at midnight", 18, [18, 24, 28], 28],
  ["for which somebody came at eleven", 23, [24, 32], 32],
])("a forgotten clock-out begins with the end of a night %s", (_, came, hours, end) => {
  const at = (hour: number) => new Date(2026, 2, 10, hour).getTime() / 1000;
  const shifts = hours.slice(1).map((hour, index) => ({
    id: String(hour),
    startTimestamp: at(hours[index]!),
    endTimestamp: at(hour),
  }));
  // Five minutes before the hour. At 22:55 the extra hour in `findSpansOfDay` doesn't cross
  // midnight yet, but a shift that begins exactly at midnight is still kept.
  const punch = { clockInTimestamp: at(came) - 300, clockOutTimestamp: null, shiftActivities: [] };
  expect(guessClockOut(shifts, at(41), describeMissed("CLOCK_OUT", punch))).toBe(at(end));
});

it("a forgotten clock-out doesn't begin with the end of the next day's shift", () => {
  // Thirteen hours after the clock-in at 100 is 46,900, so a start at 50,000 is too late in any
  // time zone.
  const next = { id: "next", startTimestamp: 50_000, endTimestamp: 60_000 };
  expect(guessClockOut([next], 70_000, describeMissed("CLOCK_OUT", fresh))).toBe(70_000);
});

// Each row has the action, the last event, the planned shifts, when the form was opened, what was
// typed and the expected result. Times begin with the day of the month.
it.each([
  // Nobody had planned a shift.
  ["CLOCK_OUT", "10 07:00", [], "11 09:30", "300", "10 15:00"],
  ["CLOCK_OUT", "10 18:00", [], "11 09:30", "130", "11 01:30"],
  // They were sent home early, or stayed longer.
  ["CLOCK_OUT", "10 08:55", ["10 09:00 - 10 18:00"], "11 09:30", "1130", "10 11:30"],
  ["CLOCK_OUT", "10 13:55", ["10 14:00 - 10 22:00"], "11 14:00", "130", "11 01:30"],
  ["CLOCK_OUT", "10 13:55", ["10 14:00 - 10 22:00"], "11 14:00", "1030am", "11 10:30"],
  // They clocked in once for two shifts, and left after the first or the second.
  ["CLOCK_OUT", "10 07:55", ["10 08:00 - 10 12:00", "10 17:00 - 10 22:00"], "11 07:55", "1130", "10 11:30"],
  ["CLOCK_OUT", "10 09:55", ["10 10:00 - 10 15:00", "10 17:00 - 10 23:00"], "11 09:55", "1115", "10 23:15"],
  ["CLOCK_OUT", "10 05:50", ["10 06:00 - 10 10:00", "10 18:00 - 10 22:00"], "11 05:50", "1000", "10 22:00"],
  // The other shift is that of the next day.
  ["CLOCK_OUT", "09 17:05", ["09 17:00 - 09 23:00", "10 06:00 - 10 14:00"], "10 14:05", "100", "10 01:00"],
  ["CLOCK_OUT", "09 06:55", ["09 07:00 - 09 15:00", "10 14:00 - 10 22:00"], "11 07:00", "1030", "09 10:30"],
  ["CLOCK_OUT", "10 00:30", ["10 17:00 - 11 01:00"], "10 16:55", "200", "10 02:00"],
  ["CLOCK_OUT", "09 23:50", ["10 00:00 - 10 08:00"], "11 00:00", "1155", "10 11:55"],
  ["CLOCK_IN", "09 23:00", [], "11 01:15", "600", "10 18:00"],
  // They forgot it until the end of their shift.
  ["CLOCK_IN", "10 17:00", ["11 05:00 - 11 17:00"], "11 17:10", "500", "11 05:00"],
  // Somebody else may have taken over yesterday's shift.
  ["CLOCK_IN", "09 23:00", ["10 17:00 - 10 23:00"], "11 09:30", "500", "11 05:00"],
  // That is still to come, and they are told so.
  ["CLOCK_IN", "09 23:00", [], "11 09:30", "935", "11 09:35"],
  ["BREAK_IN", "10 08:00", ["10 08:00 - 10 23:00"], "11 02:00", "1130", "10 11:30"],
  ["BREAK_OUT", "10 11:30", ["10 08:00 - 10 23:00"], "11 02:00", "1215", "10 12:15"],
] as const)(
  "%s after %s, with shifts %j, at %s: %s means %s",
  (action, last, planned, opened, typed, meant) => {
    const on = (time: string) => onLocalDay(`2026-03-${time}`);
    const shifts = planned.map((shift) => {
      const [startTimestamp, endTimestamp] = shift.split(" - ").map((time) => on(time).unix());
      return { id: shift, startTimestamp, endTimestamp };
    });
    // No `chosenDay`, so for a clock-in just the shifts that begin on the day of `opened` count.
    const told = { lastTime: on(last).unix(), openedAt: on(opened).unix() };
    const time = findMeantTime(
      on(opened),
      { time: on(opened), typed: readTypedTime(typed) },
      {
        hasDay: true,
        startDate: on(last),
        endDate: on(opened),
        // For the clock-out after 09 06:55, the shift of 10 14:00 begins after the midnight limit.
        // That leaves 09 15:00 as the one likely time, and "1030" becomes the morning of the 9th.
        findLikelyDates: () => findLikelyTimes(action, shifts, told).map(fromSeconds),
      },
    );
    expect(time.format("DD HH:mm")).toBe(meant);
  },
);

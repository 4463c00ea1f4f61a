import { expect, it } from "vitest";
import { describeMissed, findFault, guessClockOut } from "./missedTimes";

/** Clocked in at 100, with a break from 200 to 300. */
const worked = {
  clockInTimestamp: 100,
  shiftActivities: [{ id: "lunch", startTimestamp: 200, endTimestamp: 300 }],
};
const resting = { clockInTimestamp: 100, shiftActivities: [{ id: "lunch", startTimestamp: 200 }] };
const fresh = { clockInTimestamp: 100, shiftActivities: [] };
const gone = { clockInTimestamp: 100, clockOutTimestamp: 400 };
const OPENED = 1000;

it.each([
  ["a clock-in", "CLOCK_IN", gone, 401],
  ["a clock-out", "CLOCK_OUT", fresh, 101],
  // An earlier clock-out would leave the break outside of the hours from which it is taken.
  ["a clock-out after a break", "CLOCK_OUT", worked, 300],
  ["a first break", "BREAK_IN", fresh, 100],
  ["a second break", "BREAK_IN", worked, 301],
  ["the end of a break", "BREAK_OUT", resting, 201],
] as const)("%s makes sense after what was before it", (_name, action, punch, first) => {
  const { limits } = describeMissed(action, punch);
  const check = (time: number) => findFault(time, OPENED, limits);
  expect(check(first - 1)).toMatch(/^Date and time (must be after|can't be before)/);
  expect(check(first)).toBeNull();
  expect(check(OPENED)).toBeNull();
  expect(check(OPENED + 1)).toBe("Date and time can't be in the future");
});

it("nothing is before somebody's first punch", () => {
  const { limits, lastTime } = describeMissed("CLOCK_IN", null);
  expect([lastTime, findFault(1, OPENED, limits)]).toEqual([undefined, null]);
});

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
  expect(guessClockOut(shifts, OPENED, describeMissed("CLOCK_OUT", punch).limits)).toBe(time);
});

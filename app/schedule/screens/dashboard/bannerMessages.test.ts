/*
 * Checks the second banner line for given hours and shifts on a driven clock. Hours count from
 * midnight of the test's day, so 26 is 2 AM tomorrow and -2 is 10 PM yesterday.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../../testing/clock";
import { atHour, shiftAt } from "../../../testing/shifts";
import { getBannerMessages } from "./bannerMessages";

const time = driveClock();

// The rows sit on the edges: 9 - 1/120 is 30 seconds before the start, and 12 is the very end of a
// shift.
test.each([
  { at: 5, shifts: [[-2, 6]], says: "Your shift is in progress." },
  {
    at: 9.5,
    shifts: [
      [9, 12],
      [18, 26],
    ],
    says: "Your shift is in progress.",
  },
  { at: 9.5, shifts: [[18, 26]], says: "Your next shift starts in 8 hours." },
  {
    at: 13,
    shifts: [
      [18, 26],
      [15, 17],
      [9, 12],
    ],
    says: "Your next shift starts in 2 hours.",
  },
  { at: 7.5, shifts: [[9, 12]], says: "Your next shift starts in 1 hour." },
  { at: 8.5, shifts: [[9, 12]], says: "Your next shift starts in 30 minutes." },
  { at: 9 - 1 / 120, shifts: [[9, 12]], says: "Your next shift starts in 0 minute." },
  { at: 12, shifts: [[9, 12]], says: "Your shift is finished." },
  { at: 9, shifts: [], says: "You're not scheduled today." },
])("at $at with $shifts: $says", ({ at, shifts, says }) => {
  // The clock takes milliseconds, while atHour gives seconds.
  time.set(atHour(at) * 1000);
  const known = shifts.map(([start = 0, end = 0]) => shiftAt(start, end));
  expect(getBannerMessages(known).secondary).toBe(says);
});

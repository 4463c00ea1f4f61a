import { expect, it } from "vitest";
import { driveClock } from "../../testing/clock";
import { relativeTimeFormat } from "./relativeTime";

const NOW = Date.UTC(2026, 2, 11, 9, 30);
driveClock(NOW);

const MINUTE = 60_000;

it.each([
  [90 * MINUTE, "1 hr and 30 min ago", "hace 1 hr and 30 min"],
  [-90 * MINUTE, "1 hr and 30 min from now", "desde 1 hr and 30 min"],
  [2 * 24 * 60 * MINUTE, "2 day ago", "hace 2 dia"],
  [119.7 * MINUTE, "2 hr ago", "hace 2 hr"],
  [0, "0 ms ago", "hace 0 ms"],
])("a time %i ms ago", (ago, english, spanish) => {
  expect(relativeTimeFormat(NOW - ago)).toBe(english);
  expect(relativeTimeFormat(NOW - ago, "es")).toBe(spanish);
});

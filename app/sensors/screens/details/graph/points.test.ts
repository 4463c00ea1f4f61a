/*
 * Checks the calculations between the server's readings and the drawn graph: units, alert lines,
 * granularity and layout. Nothing is rendered. The SVG path from layOut is read back with regular
 * expressions, to count its pieces and compare its heights.
 */
import { expect, test } from "vitest";
import { onLocalDay } from "../../../../core/time";
import { findNearest, layOut } from "./geometry";
import { createScenarioLines, formatReadings } from "./points";
import { getCustomRange } from "./ranges";

const rule = { isActive: true, readingType: "TEMPERATURE" };

// Only the two temperature types follow the scale: 3.5 × 1.8 + 32 = 38.3. A battery value is
// rounded down, and null stays null instead of becoming a number.
test.each([
  ["TEMPERATURE", "FAHRENHEIT", [38.3, null]],
  ["TEMPERATURE_SIMULATED", "CELSIUS", [3.5, null]],
  ["HUMIDITY", "FAHRENHEIT", [3.5, null]],
  ["BATTERY", "FAHRENHEIT", [3, null]],
] as const)("%s is read in its own unit, with %s", (readingType, scale, values) => {
  const points = formatReadings(
    [
      [10, 3.5],
      [20, null],
    ],
    readingType,
    scale,
  );
  expect(points.map(({ value }) => value)).toEqual(values);
});

test("the lines are where alerts on this reading begin, each once", () => {
  const rules = [
    { ...rule, behavior: "ABOVE", reading: 5 },
    { ...rule, behavior: "OUTSIDE", reading: 0, secondReading: 5 },
    { ...rule, behavior: "BELOW", reading: -5, secondReading: 40 },
    { ...rule, behavior: "ABOVE", reading: 30, isActive: false },
    { ...rule, behavior: "ABOVE", reading: 8, readingType: "TEMPERATURE_SIMULATED" },
  ];
  // OUTSIDE gives both limits, BELOW only its first, so the 40 is ignored. The inactive rule and
  // the other reading type drop out, and the repeated 5 is kept once. That leaves -5, 0 and 5 °C,
  // which are 23, 32 and 41 °F.
  expect(createScenarioLines(rules, "TEMPERATURE", "FAHRENHEIT")).toEqual([23, 32, 41]);
  expect(createScenarioLines(rules, "TEMPERATURE_SIMULATED", "CELSIUS")).toEqual([8]);
});

// Whole days end one second early, so 7 days last 604,799 seconds and stay just below the limit of
// a week. The same second keeps 30 and 60 days in the finer step.
test.each([
  [1, "TWENTY_MINUTES"],
  [7, "TWENTY_MINUTES"],
  [8, "ONE_HOUR"],
  [30, "ONE_HOUR"],
  [31, "TWELVE_HOURS"],
  [60, "TWELVE_HOURS"],
  [61, "ONE_DAY"],
])("%i whole days are read by %s", (days, granularity) => {
  const first = onLocalDay("2026-05-02");
  const last = first.add(days - 1, "day");
  // The hours must not matter. For a single day, the last time is even earlier than the first.
  expect(getCustomRange(first.add(9, "hour"), last.add(3, "hour"))).toEqual({
    granularity,
    duration: days * 86_400 - 1,
    endDate: last.endOf("day").unix(),
  });
});

test("a silent sensor leaves a gap, and no curve leads beyond what was measured", () => {
  const values = [4, 4, 9, 4, null, 4, 4];
  const points = values.map((value, time) => ({ time, value }));
  const { curve, points: placed, thresholds } = layOut(points, [2, 12], 230, 100, 30);
  // Each piece of the curve starts with one M, so the null at index 4 makes two.
  expect(curve.match(/M/g)).toHaveLength(2);
  const heights = [...curve.matchAll(/[\d.]+,([\d.]+)/g)].map(([, y]) => Number(y));
  // In SVG, y grows downwards. A curve dipping below the lowest value, 4, would therefore have a
  // greater y than the first point.
  expect(Math.max(...heights)).toBe(placed[0]?.y);
  expect(placed[0]?.x).toBeGreaterThan(30);
  expect(thresholds.map(({ value }) => value)).toEqual([12, 2]);
  // The points lie from x = 42 to 218, about 29.3 apart. 160 finds index 4 at 159.3, although that
  // step has no value, and places outside the graph find the first or last point.
  expect([-20, 125, 160, 530].map((x) => findNearest(placed, x))).toEqual([0, 3, 4, 6]);
});

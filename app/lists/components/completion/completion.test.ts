/*
 * Pins how shares are rounded to two places and how counts of lists become percentages.
 */
import { expect, test } from "vitest";
import { getAdjustedPercentages } from "./pieChartData";
import { roundToTwoPlaces } from "./stats";

test("shares are rounded on their digits", () => {
  // 1.005 is stored as slightly less, so multiplying by 100 and rounding would give 1 and not
  // 1.01.
  const cases = [
    [1.005, 1.01],
    [0.125, 0.13],
    [33.333_333, 33.33],
    [1e-9, 0],
    [Number.NaN, Number.NaN],
  ] as const;
  for (const [value, rounded] of cases) expect(roundToTwoPlaces(value), String(value)).toBe(rounded);
});

test("what has ended fills the circle, and without an end all is in time", () => {
  const share = (incompleteCount: number, lateCount: number, onTimeCount: number, totalCount: number) => {
    const shares = getAdjustedPercentages({ incompleteCount, lateCount, onTimeCount, totalCount });
    return [shares.incompletePercentage, shares.latePercentage, shares.onTimePercentage];
  };
  // One of the five is still to do. The others make 20, 20 and 40 percent, 80 together, and
  // dividing by 0.8 gives 25, 25 and 50.
  expect(share(1, 1, 2, 5)).toEqual([25, 25, 50]);
  expect(share(1, 1, 1, 3)).toEqual([33.33, 33.33, 33.33]);
  expect(share(0, 0, 0, 4)).toEqual([0, 0, 100]);
  expect(share(0, 0, 0, 0)).toEqual([0, 0, 100]);
});

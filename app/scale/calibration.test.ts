/*
 * Checks how readings are corrected between and beyond data points, how calibrations are stored,
 * and how masses convert and compare.
 */
import { expect, test } from "vitest";
import { STORAGE_KEY } from "../core/storageKeys";
import { keyValue } from "../platform/keyValue";
import { createCorrection, NO_CALIBRATION, readCalibration, writeCalibration } from "./calibration";
import { mass } from "./mass";

type Point = readonly [target: number, actual: number, massUnit?: "g" | "kg"];

// The second case gives its points out of order and in mixed units, so both must be converted and
// sorted first. In the last one two points read 50: a reading of 50 ends the line from 0 to 100,
// while 75 lies halfway between 200 and 300 and gives 250.
test.each<[points: readonly Point[], weights: Readonly<Record<number, number>>]>([
  [[], { 498: 498 }],
  [[[500, 498]], { 0: 2, 498: 500, 900: 902 }],
  [
    [
      [1, 1.003, "kg"],
      [0, 3],
    ],
    { 0: -3, 3: 0, 503: 500, 1003: 1000, 1503: 1500 },
  ],
  [
    [
      [0, 0],
      [100, 50],
      [200, 50],
      [300, 100],
    ],
    { 50: 100, 75: 250 },
  ],
])("points %j correct %j", (points, weights) => {
  const dataPoints = points.map(([target, actual, massUnit = "g"]) => ({ target, actual, massUnit }));
  const correct = createCorrection({ dataPoints });
  for (const [actual, target] of Object.entries(weights))
    expect(correct(Number(actual))).toBeCloseTo(target, 9);
});

test("a calibration is there after a restart, and one that cannot be read is none", async () => {
  const calibration = { dataPoints: [{ target: 500, actual: 498, massUnit: "g" }], date: 1 } as const;
  await writeCalibration(calibration);
  expect(await readCalibration()).toEqual(calibration);
  // The first text is no JSON. The others parse, but have no array of data points.
  for (const text of ["{", "[]", '{"date":1}']) {
    await keyValue.set(STORAGE_KEY.WEIGHT_SCALE_CALIBRATION, text);
    expect(await readCalibration()).toEqual(NO_CALIBRATION);
  }
});

test("masses convert, and never read as less than nothing when they are nothing", () => {
  expect(mass(1, "kg").subtract(250, "g").as("g").format(2)).toBe("750.00");
  expect(mass(-0.001, "g").format(2)).toBe("0.00");
  expect(mass(0.1 + 0.2, "kg").equals(300, "g")).toBe(true);
  // 0.22 lb is about 99.79 g: the tolerance covers rounding errors only.
  expect(mass(0.22, "lb").equals(100, "g")).toBe(false);
});

/*
 * Checks how readings, given as numbers or as text with a unit and a probe's mark, are converted,
 * recognised by their mark and held against ranges. Expected values are literals, so a change in
 * rounding or in the text format shows up here.
 */
import { expect, test } from "vitest";
import {
  FOOD_SAFETY_RANGES,
  getRangesForItemTemplate,
  isTemperatureInRange,
  isTemperatureInRanges,
  temperatureConverter,
  temperatureIsMFTOKToRecord,
  temperatureIsUserDispatched,
} from ".";

// A reading without a unit counts as Celsius: "5" becomes 5 × 9 / 5 + 32 = 41. A trailing S or Z
// survives conversion in the text form but not in the number.
test.each([
  ["5", "FAHRENHEIT", 41, "41°F"],
  ["21.5°CS", "FAHRENHEIT", 70.7, "70.7°FS"],
  ["165°F", "CELSIUS", 73.888889, "73.888889°C"],
  ["165°FZ", "FAHRENHEIT", 165, "165°FZ"],
  [-18, "CELSIUS", -18, "-18°C"],
  [1.4e-14, "FAHRENHEIT", 32, "32°F"],
  ["12", "TPM", 12, "12°C"],
])("%s in %s is %d", (reading, unit, number, text) => {
  expect(temperatureConverter(reading, unit)).toBe(number);
  expect(temperatureConverter(reading, unit, "STRING")).toBe(text);
});

test("a probe's mark tells what happened there", () => {
  const readings = ["21.5°CS", "21.5°CZ", "21.5°C", "no probe"];
  expect(readings.map(temperatureIsUserDispatched)).toEqual([true, false, false, false]);
  expect(readings.map(temperatureIsMFTOKToRecord)).toEqual([false, true, false, false]);
});

test("bounds belong to a range, a missing one leaves it open, and without any nothing is in it", () => {
  // The upper bound itself is still in range.
  expect([41, 41.1].map((reading) => isTemperatureInRange(reading, 32, 41))).toEqual([true, false]);
  // 5°C is converted to 41°F before the comparison and so lands exactly on the bound.
  expect(isTemperatureInRange("5°C", null, 41, "FAHRENHEIT")).toBe(true);
  expect(isTemperatureInRange(20, null, null)).toBe(false);
  expect(isTemperatureInRange("no probe", null, 41)).toBe(false);
  // 20 falls into none of the ranges, while 4 and 60 each fall into one.
  expect(["4", "20", "60"].map((reading) => isTemperatureInRanges(reading, FOOD_SAFETY_RANGES))).toEqual([
    true,
    false,
    true,
  ]);
  const open = { type: "temperature", min: null, max: null, unit: "CELSIUS" };
  // Three ranges come back even though the template sets a single maximum; the other two stay open
  // on both sides.
  expect(getRangesForItemTemplate({ unit: "CELSIUS", maxValue: 5 })).toEqual([
    { ...open, max: 5 },
    open,
    open,
  ]);
});

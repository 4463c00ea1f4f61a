/*
 * Pins the exact net weight text for amounts around the limits where its layout changes, one
 * pound, 1000 grams and 1000 ounces, and expects an unknown unit to throw an error that names it.
 */
import { expect, test } from "vitest";
import { formatFdaNetWeight } from "./netWeight";

test.each([
  [12, "oz", "NET WT 12 OZ (340 g)"],
  [24, "oz", "NET WT 24 OZ (1.5 LBS) 680 g"],
  [16, "oz", "NET WT 16 OZ (1.0 LBS) 454 g"],
  [40, "oz", "NET WT 40 OZ (2.5 LBS) 1.1 kg"],
  [500, "g", "NET WT 18 OZ (1.1 LBS) 500 g"],
  [15.9, "oz", "NET WT 16 OZ (1.0 LBS) 451 g"],
  [999, "oz", "NET WT 999 OZ (62.4 LBS) 28.3 kg"],
  [1000, "oz", "NET WT 62.5 lbs (28.3 kg)"],
  [0.3, "oz", "NET WT 0 OZ (9 g)"],
])("%s %s", (amount, unit, expected) => expect(formatFdaNetWeight(amount, unit)).toBe(expected));

test("an unknown unit fails", () => expect(() => formatFdaNetWeight(1, "stones")).toThrow("stones"));

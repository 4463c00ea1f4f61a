import { expect, test } from "vitest";
import { explainUnclear, isWhole, keepNumeric, toPlainNumber, withDecimalPoint } from "./numberText";

test.each([
  ["1,250.5", "1250.5"],
  ["1.250,5", "1250.5"],
  ["1 250,5", "1250.5"],
  ["1\u202f250,5", "1250.5"],
  ["1'250.50", "1250.50"],
  ["1,250,000", "1250000"],
  ["1.250.000,5", "1250000.5"],
  ["9800,50", "9800.50"],
  ["1,5", "1.5"],
  ["1.250", "1.250"],
  ["0,125", "0.125"],
  ["1250,125", "1250.125"],
  [" -3,5 ", "-3.5"],
  [",5", ".5"],
  ["3,", "3."],
  ["-", "-"],
  ["", ""],
])("%j is %j, however its thousands and decimals are marked", (typed, plain) => {
  expect(toPlainNumber(typed)).toBe(plain);
});

test.each([
  ["1,250", "Not clear. Type 1250 or 1.25."],
  ["-12,500", "Not clear. Type -12500 or -12.5."],
  ["1.2.3", "Not clear. Type 123 or 1.23."],
  ["12,50,000", "Not clear. Type 1250000 or 12.5."],
  ["1 5", "Not clear. Type 15 or 1.5."],
  ["5-1", "Not clear. Type 51 or 5.1."],
])("%j is no number before somebody says which one", (typed, text) => {
  expect(toPlainNumber(typed)).toBeNull();
  expect(explainUnclear(typed)).toBe(text);
});

test("what no number is written with is left out, and a comma before decimals is a point", () => {
  expect(keepNumeric("-1,2-50.5 kg")).toBe("-1,250.5 ");
  expect(["12", "-", "1.5", "1,5"].filter(isWhole)).toEqual(["12", "-"]);
  expect(["2,25", "2.25"].map(withDecimalPoint)).toEqual(["2.25", "2.25"]);
});

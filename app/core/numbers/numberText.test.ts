/*
 * Checks the way from typed text to a number. One table holds texts with a single reading, the
 * next those that `toPlainNumber` refuses and `explainUnclear` answers with two suggestions. The
 * last sends text through `withOurDigits` and `keepNumeric`, as a field does, before the four
 * kinds of field judge it.
 */
import { expect, test } from "vitest";
import {
  explainUnclear,
  isCount,
  isWhole,
  keepNumeric,
  toLength,
  toPlainNumber,
  withOurDigits,
} from "./numberText";

// In "1.250,5" the point is found as the thousands mark and removed, then the comma becomes the
// point. "1250,125" has too many digits before its comma to be thousands, so it is clear.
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

// The suggestions join all digits, or put a point after the first row of them: "12,50,000" gives
// 1250000 and 12.50000, shown as 12.5.
test.each([
  ["1,250", "Not clear. Type 1250 or 1.25."],
  ["-12,500", "Not clear. Type -12500 or -12.5."],
  ["1.2.3", "Not clear. Type 123 or 1.23."],
  ["12,50,000", "Not clear. Type 1250000 or 12.5."],
  ["1 5", "Not clear. Type 15 or 1.5."],
  ["5-1", "Not clear. Type 51 or 5.1."],
  ["1/2", "Not clear. Type 12 or 1.2."],
  ["--5", "Not clear. Type 5 or -5."],
  ["5-", "Not clear. Type 5 or -5."],
])("%j is no number before somebody says which one", (typed, text) => {
  expect(toPlainNumber(typed)).toBeNull();
  expect(explainUnclear(typed)).toBe(text);
});

test.each([
  // What is typed or pasted, and its number in a field for any number, a whole one, a count and a length.
  ["12", "12", "12", "12", "12"],
  ["-5", "-5", "-5", null, null],
  ["2,5", "2.5", null, null, "2.5"],
  ["$2.50 each", "2.50", null, null, "2.50"],
  ["5 days", "5", "5", "5", "5"],
  ["3-4", null, null, null, null],
  ["--5", null, null, null, null],
  ["2..5", null, null, null, null],
  ["1/2", null, null, null, null],
  ["\u22125", "-5", "-5", null, null],
  ["－１２", "-12", "-12", null, null],
  ["１．５", "1.5", null, null, "1.5"],
  ["１／２", null, null, null, null],
  ["١٢", "12", "12", "12", "12"],
  ["\u061C-١٬٢٥٠٫٥", "-1250.5", null, null, null],
  ["۳", "3", "3", "3", "3"],
])("%j is %j, %j, %j and %j", (typed, number, whole, count, length) => {
  // Digits are changed first, as `keepNumeric` knows only 0 to 9 and would drop "١٢" entirely.
  const text = keepNumeric(withOurDigits(typed));
  // A field hears of each key, and keeps what is left.
  expect(Array.from(typed).reduce((kept, key) => keepNumeric(withOurDigits(kept + key)), "")).toBe(text);
  // "5 days" leaves "5 " with its space, which `isWhole` would refuse untrimmed.
  const read = [
    toPlainNumber(text),
    isWhole(text.trim()) ? text.trim() : null,
    isCount(text) ? text.trim() : null,
    toLength(text),
  ];
  expect(read).toEqual([number, whole, count, length]);
});

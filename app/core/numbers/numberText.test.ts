import { expect, test } from "vitest";
import { removeNumberSign, sanitizeDecimal, sanitizeInteger } from "./numberText";

test.each([
  ["12a.3.4", "12.34", "12"],
  [" -1-2", "-12", "-12"],
  ["..5", ".5", ""],
  ["3,5", "3.5", "3"],
  ["3,", "3.", "3"],
  ["1,234.5", "1234.5", "1234"],
  ["-", "-", "-"],
  ["abc", "", ""],
  [undefined, "", ""],
  [7, "7", "7"],
])("%j is read as a number", (text, decimal, integer) => {
  expect(sanitizeDecimal(text)).toBe(decimal);
  expect(sanitizeInteger(text)).toBe(integer);
});

test.each([
  ["-5", "5"],
  ["--5", "-5"],
  ["5", "5"],
  [-1.5, "1.5"],
])("%j loses its sign", (text, number) => {
  expect(removeNumberSign(text)).toBe(number);
});

import { expect, test } from "vitest";
import { compareVersion, normalizeAppVersion, WITHIN_TOLERANCE } from "./versions";

test.each([
  ["3.120.5", "3.120.5", undefined, 0],
  ["3.121.0", "3.120.5", undefined, 1],
  ["1.2.3-dev", "1.2.3", undefined, 0],
  ["build 1.2.3.4", "1.2.3", undefined, 0],
  ["3.123.5", "3.120.5", "0.5.100", WITHIN_TOLERANCE],
  ["3.120.50", "3.120.5", "0.5.100", WITHIN_TOLERANCE],
  ["3.123.0", "3.120.5", "0.5.100", -1],
  ["3.126.5", "3.120.5", "0.5.100", 1],
  ["4.0.0", "3.120.5", "100.5.100", -1],
  [undefined, "1.2.3", undefined, false],
])("%s beside %s, with tolerance %s", (a, b, tolerance, result) => {
  expect(compareVersion(a, b, tolerance)).toBe(result);
});

test("a text without a version is refused", () => {
  expect(() => compareVersion("1.2", "1.2.3")).toThrow("1.2");
});

test("normalised versions sort as they follow each other", () => {
  expect(["3.120.5", "3.120.5-dev", "10.0.1000", "1..2"].map(normalizeAppVersion)).toEqual([
    "  3120  5",
    "  3120  5 dev",
    " 10  01000",
    "  1     2",
  ]);
});

import { expect, test } from "vitest";
import { parse } from ".";

test.each([
  ["1 + 2 * 3", 7],
  ["(1 + 2) * 3", 9],
  ["10--3", 13],
  ["1e-7 * 1e7", 1],
  ["-3^2", 9],
  ["2^3^2", 64],
  ["100 - 10 - 5", 85],
  ["50% * 8", 4],
  [".5 + 1.", 1.5],
  ['"a" & 1 & "b""c"', 'a1b"c'],
  ['(0.1 + 0.2) & " kg, lot " & 1234567890123456', "0.3 kg, lot 1234567890123456"],
  ["1 = 1.0", true],
  ['"B" > "a"', true],
  ["2 <> 2", false],
  ["if(5 > 4, sum(1, 2, 3), 1/0)", 6],
  ["ROUND(1.005, 2) + ROUNDUP(0.1) - ROUNDDOWN(-1.9)", 3.01],
  ["AVERAGE(1, 2, 6) * MAX(1, 2) / MIN(2, 3)", 3],
  ["MOD(-1, 3)", 2],
  ["AND(TRUE, 1, NOT(0))", true],
])("%s", (text, result) => expect(parse(text)).toEqual({ result, error: null }));

test.each([
  ["1 / 0"],
  [""],
  ["1 +"],
  ["(1"],
  ["1 2"],
  ["SUM"],
  ["constructor(1)"],
  ['"a" + 1'],
  ["{x} + 1"],
  ["SQRT(-1)"],
  ["(".repeat(100_000)],
])("%# fails with a word and never throws", (text) =>
  expect(parse(text)).toEqual({ result: null, error: expect.any(String) }),
);

/*
 * Plays keys, separated by spaces, through press from the initial calculation and compares the
 * text shown at the end.
 */
import { expect, test } from "vitest";
import { initialCalculation, type Key, press } from "./calculator";

// Percent depends on the operator: 15 % after × is 0.15, while 10 % after 200 + is 20.
test.each([
  ["1 2 . 5 × 4 =", "50"],
  [". 1 + . 2 =", "0.3"],
  ["2 + 3 × 4 =", "20"],
  ["2 + 3 = =", "8"],
  ["7 × − 2 =", "5"],
  ["5 = 6", "6"],
  ["8 ÷ 0 =", "–"],
  ["8 ÷ 0 = 4 + 1 =", "5"],
  ["2 0 0 × 1 5 % =", "30"],
  ["2 0 0 + 1 0 % =", "220"],
  ["2 0 0 + 1 0 % + 5 =", "225"],
  ["2 0 0 + 1 0 % 5 =", "205"],
  ["5 0 % 3", "3"],
  ["1 2 ⌫ ± =", "-1"],
  ["1 . 0 ± 5", "-1.05"],
  ["0 0 7 . . 5", "7.5"],
  ["9 ⌫ ⌫", "0"],
  ["1 + 2 = 3", "3"],
])("%s gives %s", (keys, shown) => {
  const state = keys.split(" ").reduce((before, key) => press(before, key as Key), initialCalculation);
  expect(state.shown).toBe(shown);
});

/*
 * Compares several installed versions with one target, whose final letter must not matter.
 */
import { expect, it } from "vitest";
import { compareFirmwareVersions, CompareResult } from "./firmwareVersions";

const { LessThan, Equal, GreaterThan } = CompareResult;

// "beta" has no number and counts as 0.0.0; undefined counts as up to date.
it.each([
  ["V93.21.07Z", LessThan],
  ["V93.21.26Q", Equal],
  ["V94.01.05Z", GreaterThan],
  ["V100", GreaterThan],
  ["beta", LessThan],
  [undefined, Equal],
])("firmware %s is compared by its numbers", (installed, result) => {
  expect(compareFirmwareVersions(installed, "V93.21.26Z")).toBe(result);
});

/*
 * Checks how a hash is split into a component and a theme, with one entry of two components.
 */
import { expect, test } from "vitest";
import type { SandboxEntry } from "../types";
import { readAddress } from "./readAddress";

const Sample = () => null;
const ENTRIES: readonly SandboxEntry[] = [
  { name: "Empty State", components: { First: Sample, "In a column": Sample } },
];

// Hash, expected component, expected theme. An unknown entry still keeps its theme, and an entry
// alone opens its first component.
test.each([
  ["", undefined, undefined],
  ["#Unknown/dark", undefined, "dark"],
  ["#Empty%20State", "First", undefined],
  ["#Empty State/both", "First", "both"],
  ["#Empty State/In a column/light", "In a column", "light"],
])("%j opens %j in %j", (hash, name, theme) => {
  const { initialComponent, initialTheme } = readAddress(hash, ENTRIES);
  expect([initialComponent?.name, initialTheme]).toEqual([name, theme]);
});

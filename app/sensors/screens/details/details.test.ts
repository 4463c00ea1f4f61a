import { expect, test } from "vitest";
import { getShownHistory, hasLowBatteryAlert } from "./details";

test.each([
  [20, true],
  [null, true],
  [21, false],
])("an alert on a battery with %j percent asks for a new one: %j", (reading, isLow) => {
  expect(hasLowBatteryAlert([{ readingType: "BATTERY", reading }])).toBe(isLow);
  expect(hasLowBatteryAlert([{ readingType: "HUMIDITY", reading }])).toBe(false);
});

test("a history shows what counts, the newest first", () => {
  const item = { action: "REPLACE_HARDWARE", isActive: true };
  const items = [
    { ...item, id: "without a time" },
    { ...item, id: "old", createTimestamp: 1 },
    { ...item, id: "withdrawn", createTimestamp: 5, isActive: false },
    { ...item, id: "unknown", createTimestamp: 6, action: "PAINT" },
    { ...item, id: "new", createTimestamp: 3 },
  ];
  expect(getShownHistory(items).map(({ id }) => id)).toEqual(["new", "old", "without a time"]);
  expect(getShownHistory(null)).toEqual([]);
});

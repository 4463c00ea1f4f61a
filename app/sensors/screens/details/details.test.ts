/*
 * Checks which battery alerts ask for a new battery, and which entries of a history are shown in
 * which order.
 */
import { expect, test } from "vitest";
import { getShownHistory, hasLowBatteryAlert } from "./details";

test.each([
  [20, true],
  [null, true],
  [21, false],
])("an alert on a battery with %j percent asks for a new one: %j", (reading, isLow) => {
  // The limit itself, 20, still counts as low, and a missing percentage counts as 0. The same
  // number on another type of alert never does.
  expect(hasLowBatteryAlert([{ readingType: "BATTERY", reading }])).toBe(isLow);
  expect(hasLowBatteryAlert([{ readingType: "HUMIDITY", reading }])).toBe(false);
});

test("a history shows what counts, the newest first", () => {
  const item = { action: "REPLACE_HARDWARE", isActive: true };
  // The withdrawn and the unknown entry have the latest times, so they would come first if they
  // weren't filtered out. An entry without a time sorts as 0, behind the others.
  const items = [
    { ...item, userReadableId: "without a time" },
    { ...item, userReadableId: "old", createTimestamp: 1 },
    { ...item, userReadableId: "withdrawn", createTimestamp: 5, isActive: false },
    { ...item, userReadableId: "unknown", createTimestamp: 6, action: "PAINT" },
    { ...item, userReadableId: "new", createTimestamp: 3 },
  ];
  expect(getShownHistory(items).map(({ userReadableId }) => userReadableId)).toEqual([
    "new",
    "old",
    "without a time",
  ]);
  expect(getShownHistory(null)).toEqual([]);
});

/*
 * Pins down how a search chooses between ids and names, and where the signal strengths change.
 */
import { expect, test } from "vitest";
import { filterNearby, getSignalStrength } from "./nearbySensors";

const sensors = [
  { id: "one", userReadableId: "0000a120" },
  { id: "two", userReadableId: "00003456", name: "Dock A120" },
];

// "00003" counts as a number and is looked up in the ids. "a120" doesn't, so it finds "Dock A120"
// by name and not the id 0000a120.
test.each([
  ["", ["one", "two"]],
  ["120", ["one"]],
  ["00003", ["two"]],
  ["a120", ["two"]],
  ["b", []],
])("searching for “%s”", (searched, ids) => {
  expect(filterNearby(sensors, searched).map(({ id }) => id)).toEqual(ids);
});

test.each([
  [-70, 3],
  [-75, 2],
  [-80, 2],
  [-81, 1],
  [null, null],
])("a signal of %s has the strength %s", (value, strength) => {
  expect(
    getSignalStrength({
      readings: [
        { type: "BATTERY", value: 90 },
        { type: "RSSI", value },
      ],
    }),
  ).toBe(strength);
});

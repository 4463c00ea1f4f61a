/*
 * Checks the wording of days and times, and the rows of a list with day headings, against a clock
 * set to ten in the morning.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { createFlatlistConsumable, getFormattedDate, getFormattedDisplayDate, sortNotes } from "./dates";

/**
 * A time without a zone is read as local time, so the expected texts hold in every time zone.
 */
const at = (time: string) => new Date(time).getTime() / 1000;

driveClock(at("2024-03-07T10:00:00") * 1000);

// The first two are a minute apart, on both sides of midnight: the calendar day counts, not the
// hours that have passed.
test.each([
  ["2024-03-07T00:00:00", "Today", "3/07/24 at 12:00am"],
  ["2024-03-06T23:59:00", "Yesterday", "3/06/24 at 11:59pm"],
  ["2024-03-05T14:07:00", "3/5/2024", "3/05/24 at 2:07pm"],
  ["2023-12-01T09:05:00", "12/1/2023", "12/01/23 at 9:05am"],
])("a note of %s stands under %s and says %s", (time, day, text) => {
  expect(getFormattedDate(at(time))).toBe(day);
  expect(getFormattedDisplayDate(at(time))).toBe(text);
});

test("the newest notes come first, under the names of their days", () => {
  // "b" and "d" have the same time and must keep their order.
  const notes = [
    { id: "a", createTimestamp: at("2024-03-06T23:59:00") },
    { id: "b", createTimestamp: at("2024-03-07T08:00:00") },
    { id: "c", createTimestamp: at("2024-03-07T09:00:00") },
    { id: "d", createTimestamp: at("2024-03-07T08:00:00") },
  ];
  // The undefined item in front must give neither a row nor a heading.
  const rows = createFlatlistConsumable([undefined, ...sortNotes(notes)]);
  expect(rows.map((row) => ("headerText" in row ? row.headerText : row.id))).toEqual([
    "Today",
    "c",
    "b",
    "d",
    "Yesterday",
    "a",
  ]);
  // Headings and notes share one list, so no id may occur twice.
  expect(new Set(rows.map(({ id }) => id)).size).toBe(rows.length);
});

/*
 * Checks how moments are put into words and turned into unix seconds, how the defaults of a
 * template are read, and which combinations of times are refused. Each table row is a test of its
 * own.
 */
import { expect, test } from "vitest";
import { fromSeconds, onLocalDay } from "../../../core/time";
import { findFault } from "./checkTimes";
import { getAbsoluteTime, getDueTimeDescription, getExpiryTimeDescription, readMoment } from "./moment";

/**
 * The last day of January, so that adding a month has to end on the last day of a shorter one,
 * February 29.
 */
const START = onLocalDay("2024-01-31").hour(9).unix();

test.each([
  [null, "Never", null],
  [[8, "Hours"], "within 8 Hours", "2024-01-31 17:00"],
  [[1, "Hours"], "within 1 Hour", "2024-01-31 10:00"],
  [[1, "Months"], "within 1 Month", "2024-02-29 09:00"],
  [[0, "Days"], "Never", "2024-01-31 09:00"],
  [onLocalDay("2024-03-05").hour(9).minute(30).unix(), "Mar 5, 2024 @9:30 AM", "2024-03-05 09:30"],
] as const)("%j is told as %s and gives %s", (moment, text, time) => {
  expect(getDueTimeDescription(moment)).toBe(text);
  const seconds = getAbsoluteTime(moment, START);
  // `seconds &&` passes null through, so "never" is compared as null and not formatted as a date.
  expect(seconds && fromSeconds(seconds).format("YYYY-MM-DD HH:mm")).toBe(time);
});

// A count of 0 is spelled out here, while the due text turns it into "Never".
test.each([
  [null, "Never"],
  [[2, "Weeks"], "after 2 Weeks"],
  [[1, "Hours"], "after 1 Hour"],
  [[0, "Days"], "after 0 Days"],
] as const)("a schedule says of %j that its lists expire %s", (moment, text) =>
  expect(getExpiryTimeDescription(moment)).toBe(text),
);

// Null is a default that says never; undefined means there is no usable default. The case of the
// unit doesn't matter.
test.each([
  [2, "HOUR", [2, "Hours"]],
  [3, "days", [3, "Days"]],
  [0, "Days", null],
  [undefined, "Days", undefined],
  [3, undefined, undefined],
  [3, "fortnights", undefined],
])("the default %s %s of a template is read as %j", (count, unit, expected) => {
  expect(readMoment(count, unit)).toEqual(expected);
});

test.each([
  ["never due, never over", null, null, undefined],
  ["over as soon as it is due", 9, 9, undefined],
  ["due as soon as it is there", 5, 9, "It would be due before it is there."],
  ["over before it is due", 8, 7, "It would expire before it is due."],
  ["over before anybody sees it", null, 6, "It would expire before anybody can do it."],
])("a list that is there at five and looked at from six on, and %s", (_, due, end, fault) => {
  const times = { displayTimestamp: 5, deadlineTimestamp: due, expireTimestamp: end };
  // Cuts off the advice, so that the table holds just the fault. Without a fault, `?.` turns null
  // into undefined.
  expect(findFault(times, 6)?.replace(/ Let it .*/, "")).toBe(fault);
});

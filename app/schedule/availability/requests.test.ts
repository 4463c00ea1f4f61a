/*
 * Checks how the server's answers become availability items, and what follows from their status
 * and times: which one is in effect, which start days are taken and when an exception is over.
 * Each test builds its items through the same functions as the app. The times are counted from one
 * fixed morning, which the clock must show too, since the code compares them with the present.
 */
import { expect, test } from "vitest";
import { dayFromToday } from "../../testing/availability";
import { driveClock, MORNING } from "../../testing/clock";
import {
  buildAvailabilityExceptions,
  buildAvailabilityGroups,
  checkIfExceptionIsOver,
  getCurrentAvailabilityGroup,
  getPendingOrApprovedAvailabilityStartTimestamps,
} from "./requests";

/**
 * In seconds, as the timestamps of requests are.
 */
const NOW = MORNING / 1000;
const DAY = 86_400;

driveClock();

/** Takes each group as [status, first day, last day], counted from today. */
const buildGroups = (groups: readonly (readonly [string, number, number?])[]) =>
  buildAvailabilityGroups(
    {
      edges: groups.map(([status, start, end], at) => ({
        node: {
          id: String(at),
          status,
          startTimestamp: NOW + start * DAY,
          endTimestamp: end === undefined ? null : NOW + end * DAY,
        },
      })),
    },
    1,
  );

// The expected id is the group's place in the list. In the second case both approved groups are in
// force, and "1" wins because it has no end, although "0" started later. Where all end, "0" is
// over since yesterday, so "1" is the first one left.
test.each([
  [
    "no approved one",
    [
      ["PENDING_APPROVAL", -3],
      ["DENIED", -9],
      ["APPROVED", 4],
    ],
    undefined,
  ],
  [
    "the one without an end",
    [
      ["APPROVED", -30, 9],
      ["APPROVED", -90],
    ],
    "1",
  ],
  [
    "the latest without an end",
    [
      ["APPROVED", -90],
      ["APPROVED", -30],
      ["APPROVED", -60],
    ],
    "1",
  ],
  [
    "the first where all end",
    [
      ["APPROVED", -90, -1],
      ["APPROVED", -60, 1],
      ["APPROVED", -30, 9],
    ],
    "1",
  ],
  [
    "one that has stood for years",
    [
      ["APPROVED", -900],
      ["CANCELED", -2],
    ],
    "0",
  ],
] as const)("in effect is %s", (_name, groups, expected) => {
  expect(getCurrentAvailabilityGroup(buildGroups(groups))?.id).toBe(expected);
});

// An end at the start of a day includes that whole day. `NOW` lies within a day, so it counts as
// an exact moment and is over once reached.
test.each([
  ["its last day", dayFromToday(0), false],
  ["the day after", dayFromToday(-1), true],
  ["the moment at which it was ended", NOW, true],
  ["a day without an end", null, false],
])("on %s, an exception being over is %s", (_name, endTimestamp, isOver) => {
  const [exception] = buildAvailabilityExceptions({ edges: [{ node: { id: "1", endTimestamp } }] });
  expect(checkIfExceptionIsOver(exception!)).toBe(isOver);
});

// The denied and canceled groups leave days 2 and 4 free.
test("no further availability starts on the day of one that waits or was approved", () => {
  const groups = buildGroups([
    ["APPROVED", 1],
    ["DENIED", 2],
    ["PENDING_APPROVAL", 3],
    ["CANCELED", 4],
  ]);
  const starts = (excluded?: number) => getPendingOrApprovedAvailabilityStartTimestamps(groups, excluded);
  expect(starts()).toEqual([NOW + DAY, NOW + 3 * DAY]);
  expect(starts(NOW + DAY)).toEqual([NOW + 3 * DAY]);
});

test("what the server leaves out counts as nothing", () => {
  expect(buildAvailabilityGroups(undefined, 0)).toEqual([]);
  expect(buildAvailabilityExceptions({ edges: null })).toEqual([]);
  // "NEW" is no known status and so becomes null. An exception starts from no days, so without
  // hours its week stays empty.
  const [exception] = buildAvailabilityExceptions({
    edges: [{ node: { id: "1", intervalAmount: 3, status: "NEW" } }],
  });
  expect(exception).toMatchObject({
    status: null,
    exceptionWeekFrequency: 3,
    weekAvailability: [],
    approver: null,
  });
});

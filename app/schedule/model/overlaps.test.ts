/*
 * Checks how overlapping shifts are found and which coworkers' shifts a trade would make
 * impossible. `getTradeConflictShiftIds` collects ids from the coworkers' shifts, the person's own
 * and the offered one, and `getShouldDisableShiftForConflict` then judges a single shift by them.
 * Expected ids are start and end hours by default.
 */
import { expect, test } from "vitest";
import { shiftAt } from "../../testing/shifts";
import {
  checkIfTwoShiftsOverlap,
  getOverlappingShiftIds,
  getShouldDisableShiftForConflict,
  getTradeConflictShiftIds,
  sortAndGetUniqueEvents,
} from "./overlaps";
import type { ScheduleShift } from "./records";

const edgesOf = (...shifts: readonly ScheduleShift[]) => shifts.map((node) => ({ node }));

type Times = readonly (readonly [start: number, end: number])[];

// Only ids from the first list are returned. In the row with a short own shift, 12-20 overlaps
// 6-16 but not 7-8, so a comparison with the latest start alone would miss it. A shift that starts
// at the very end of another doesn't overlap it.
test.each<[string, Times, Times, readonly string[]]>([
  ["one in each list", [[9, 12]], [[11, 14]], ["9-12"]],
  [
    "a shorter one behind a longer one",
    [
      [8, 16],
      [9, 13],
    ],
    [[12, 15]],
    ["8-16", "9-13"],
  ],
  [
    "one behind a short own shift",
    [[12, 20]],
    [
      [6, 16],
      [7, 8],
    ],
    ["12-20"],
  ],
  [
    "ranges that only touch",
    [
      [8, 12],
      [16, 20],
    ],
    [[12, 16]],
    [],
  ],
  [
    "lists in any order",
    [
      [20, 22],
      [8, 9],
    ],
    [
      [21, 23],
      [6, 7],
    ],
    ["20-22"],
  ],
  ["nothing to compare with", [[8, 12]], [], []],
])("finds overlaps: %s", (_name, first, second, ids) => {
  const [listA, listB] = [first, second].map((times) => edgesOf(...times.map((time) => shiftAt(...time))));
  // Ids are sorted as text, so in a new row "12-20" has to come before "8-16".
  expect([...getOverlappingShiftIds(listA, listB)].toSorted()).toEqual(ids);
});

test("skips what is missing, and finds shifts inside events", () => {
  // A node may be a shift itself or an event that holds one, and either may be missing.
  const events = [
    null,
    { node: null },
    { node: { scheduleShift: null } },
    { node: { scheduleShift: shiftAt(8, 9) } },
  ];
  expect([...getOverlappingShiftIds(events, edgesOf(shiftAt(8, 10)))]).toEqual(["8-9"]);
  expect([...getOverlappingShiftIds()]).toEqual([]);
  expect(checkIfTwoShiftsOverlap(shiftAt(8, 9), null)).toBe(false);
});

const offered = shiftAt(8, 12, { id: "offered" });
const ofBen = (start: number, end: number, fields: Partial<ScheduleShift> = {}) =>
  shiftAt(start, end, { person: { id: "ben" }, ...fields });

// In a trade the offered 8 to 12 passes to Ben, and he gives up the shift being judged. With 9-13
// and 18-20, giving up 9-13 works, but giving up 18-20 would leave him with 9-13 and 8-12 at once.
// The person's remaining shifts count as well: 15-17 collides with 14-18. A shift already in a
// trade is disabled whatever its hours.
test.each<[string, readonly ScheduleShift[], readonly ScheduleShift[], readonly string[]]>([
  ["one at the same time as what is offered", [ofBen(9, 13)], [offered], []],
  ["and the coworker's other ones", [ofBen(9, 13), ofBen(18, 20)], [offered], ["18-20"]],
  ["two at that time", [ofBen(7, 9), ofBen(11, 15)], [offered], ["7-9", "11-15"]],
  ["one that also overlaps an own shift", [ofBen(9, 15)], [offered, shiftAt(14, 18)], ["9-15"]],
  ["one that overlaps another own shift alone", [ofBen(15, 17)], [offered, shiftAt(14, 18)], ["15-17"]],
  ["one that is being traded", [ofBen(15, 17, { swapRequest: { id: "trade" } })], [offered], ["15-17"]],
  [
    "one at that time that is being traded",
    [ofBen(9, 13, { swapRequest: { id: "trade" } })],
    [offered],
    ["9-13"],
  ],
  ["a free one", [ofBen(13, 17)], [offered], []],
])("nobody works twice after a trade: %s", (_name, shifts, ownShifts, disabled) => {
  const conflicts = getTradeConflictShiftIds(edgesOf(...shifts), edgesOf(...ownShifts), offered);
  const isDisabled = (shift: ScheduleShift) => getShouldDisableShiftForConflict({ ...conflicts, shift });
  expect(shifts.filter(isDisabled).map(({ id }) => id)).toEqual(disabled);
});

test("without a chosen shift nothing is in the way", () => {
  // Ben's 8-9 lies within 8 to 12, yet it is no conflict while nothing is chosen.
  const conflicts = getTradeConflictShiftIds(edgesOf(ofBen(8, 9)), edgesOf(offered), null);
  expect(Object.values(conflicts).map(({ size }) => size)).toEqual([0, 0, 0]);
});

test("each shift comes once, by its start", () => {
  const events = sortAndGetUniqueEvents({
    calendarDaySchedule: { edges: edgesOf(shiftAt(9, 10), shiftAt(12, 13)) },
    overlappingShifts: { edges: edgesOf(shiftAt(7, 8), shiftAt(9, 10)) },
  });
  // 9-10 is in both connections but comes once. The nodes passed in are bare shifts, while those
  // returned hold them under `scheduleShift`.
  expect(events.map(({ node }) => node.scheduleShift.id)).toEqual(["7-8", "9-10", "12-13"]);
});

/*
 * Checks how offered shifts are split into the whole list and those the person can take, and where
 * a pressed card leads. Each case goes through `readPickups` with Ana as the reader and "cook" as
 * her one role, so that a case differs from a shift she can take in one respect.
 */
import { expect, test } from "vitest";
import { connectionOf } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { ana, ben } from "../../../testing/people";
import { atHour, shiftAt } from "../../../testing/shifts";
import type { ScheduleShift } from "../../model/records";
import { onPickupCardPress, readPickups } from "./getPickups";

driveClock();

const released = { person: ben, isReleased: true };
const asked = { id: "1", status: "PENDING_APPROVAL", requestedShiftOwner: ana } as const;

/**
 * Null for `own` stands for own shifts that were not read, while leaving it out gives an empty
 * connection.
 */
const read = (offered: readonly ScheduleShift[], own: readonly ScheduleShift[] | null = []) =>
  readPickups(
    {
      person: { roles: [{ id: "cook" }] },
      allScheduleEvents: connectionOf(...offered.map((scheduleShift) => ({ scheduleShift }))),
      allScheduleShifts: own && connectionOf(...own),
    },
    ana.id,
  );

test.each([
  { what: "nobody's shift", shift: shiftAt(18, 22, { person: null }), matches: true },
  { what: "a dropped shift", shift: shiftAt(18, 22, released), matches: true },
  {
    what: "one that the person has asked for",
    shift: shiftAt(18, 22, { ...released, pickUpRequests: [asked] }),
    matches: true,
  },
  { what: "one's own", shift: shiftAt(18, 22, { ...released, person: ana }), matches: false },
  { what: "another role", shift: shiftAt(18, 22, { ...released, role: { id: "host" } }), matches: false },
  { what: "one that overlaps", shift: shiftAt(15, 22, released), matches: false },
  { what: "one that has begun", shift: shiftAt(8, 11, released), matches: false },
])("$what can be picked up: $matches", ({ shift, matches }) => {
  // The own shifts lie on both sides of 18 to 22. An offer from 15 overlaps the one that ends at
  // 16, but an offer that ends at 22 merely touches the one that begins then, and still matches.
  const pickups = read([shift], [shiftAt(12, 16), shiftAt(22, 24)]);
  // A shift that cannot be taken stays in the whole list, even the person's own.
  expect(pickups?.allPickups).toHaveLength(1);
  expect(pickups?.matchingPickups).toHaveLength(matches ? 1 : 0);
});

test("nothing is known before the own shifts are", () => {
  expect(read([shiftAt(18, 22, released)], null)).toBeUndefined();
});

test("a card opens the shift on its day", () => {
  const paths: string[] = [];
  const [shift] = read([shiftAt(42, 46, released)])!.allPickups;
  onPickupCardPress({ pushRight: (path) => paths.push(path), shift: shift! });
  // Hour 42 is 18:00 on the second day, so the day in the path begins at hour 24. The spaces of
  // the parent id come out encoded.
  expect(paths).toEqual([`/shift/family%20of%2042-46?dayTimestamp=${atHour(24)}&groupBy=role`]);
});

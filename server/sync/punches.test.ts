import { expect, test } from "vitest";
import { connectDevice } from "../../app/testing/connectDevice.node";
import { startLocalServer } from "../../app/testing/localServer.node";
import type { Row } from "../data/tables";

const server = await startLocalServer({});
const tablets = {
  door: await connectDevice(server.address),
  kitchen: await connectDevice(server.address),
};
type Tablet = keyof typeof tablets;

const HOUR = 3600;
/** A working day of unix time, so that the hours of the cases can be read. */
const at = (hour: number | null) => hour && 1_700_000_000 + hour * HOUR;
const hoursOf = (time: unknown) => time && (Number(time) - 1_700_000_000) / HOUR;

/** A punch as one tablet has it, and what becomes of it. */
type Punch = readonly [tablet: Tablet, name: string, clockIn: number, clockOut: number | null];

/** Each tablet sends its punches without having heard of the other's. */
const cases: readonly (readonly [string, readonly Punch[], readonly (readonly [number, number | null])[]])[] =
  [
    [
      "who comes in at two tablets is there once",
      [
        ["door", "a", 9, null],
        ["kitchen", "b", 9.5, null],
      ],
      [[9, null]],
    ],
    [
      "who then goes has gone, wherever that was",
      [
        ["kitchen", "b", 9.5, 17],
        ["door", "a", 9, null],
      ],
      [[9, 17]],
    ],
    [
      "who has gone before they come to the other tablet comes twice, also when that is heard last",
      [
        ["door", "a", 9, null],
        ["kitchen", "b", 12, null],
        ["door", "a", 9, 11],
      ],
      [
        [9, 11],
        [12, null],
      ],
    ],
    [
      "a break at home at one tablet is none of the hours at the other",
      [
        ["door", "a", 9, 12],
        ["door", "c", 13, null],
        ["kitchen", "b", 9.5, 17],
      ],
      [
        [9, 12],
        [13, 17],
      ],
    ],
    [
      "what was forgotten yesterday is no part of today",
      [
        ["door", "a", 9, null],
        ["kitchen", "b", 33, 41],
      ],
      [
        [9, null],
        [33, 41],
      ],
    ],
  ];

test.each(cases)("%s", async (personId, punches, expected) => {
  for (const [tablet, name, clockIn, clockOut] of punches) {
    const id = `${name} ${personId}`;
    const row: Row = { id, parentId: id, personId, clockIn: at(clockIn), clockOut: at(clockOut), active: 1 };
    await tablets[tablet].syncUp("ClockPunch", row);
  }
  const counted = server
    .database()
    .query("SELECT clockIn, clockOut FROM ClockPunch WHERE personId = ? AND active = 1 ORDER BY 1", personId);
  expect(counted.map(({ clockIn, clockOut }) => [hoursOf(clockIn), hoursOf(clockOut)])).toEqual(expected);
});

test("breaks belong to the punch that counts, and one that two tablets know is taken once", async () => {
  const punch = (id: string, clockIn: number) => ({
    id,
    parentId: id,
    personId: "breaks",
    clockIn: at(clockIn),
  });
  const pause = (id: string, clockPunchId: string, start: number, end: number) => {
    const times = { startTime: at(start), endTime: at(end) };
    return { id, clockPunchId, active: 1, ...times };
  };
  await tablets.door.syncUp("ClockPunch", { ...punch("first", 9), active: 1 });
  await tablets.door.syncUp("ShiftActivity", pause("lunch", "first", 12, 12.5));
  await tablets.kitchen.syncUp("ClockPunch", { ...punch("second", 9.5), active: 1 });
  await tablets.kitchen.syncUp("ShiftActivity", pause("lunch again", "second", 12.25, 12.75));
  await tablets.kitchen.syncUp("ShiftActivity", pause("tea", "second", 15, 15.25));
  const breaks = server
    .database()
    .query("SELECT id, clockPunchId, endTime FROM ShiftActivity WHERE clockPunchId = 'first' AND active = 1");
  expect(breaks.map(({ id, endTime }) => [id, hoursOf(endTime)])).toEqual([
    ["lunch", 12.75],
    ["tea", 15.25],
  ]);
});

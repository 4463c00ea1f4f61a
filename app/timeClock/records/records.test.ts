/*
 * Runs the punch mutations against a local database and checks what a person's next tap would read
 * back. Punches and breaks go in through the functions of `punches.ts`, and results come out
 * through `readLatestPunch` or plain SQL. Rows that those functions wouldn't write, such as
 * damaged times or drafts of shifts, are inserted directly. Time and position are driven by hand,
 * so a wait of 30 seconds takes no real time.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { getId } from "../../core/globalId";
import { connectStore } from "../../core/store/bridge";
import { createIntention } from "../../graphql/client/intention";
import { executeLocal } from "../../graphql/execution";
import { files } from "../../platform/files";
import { testPosition } from "../../platform/position/index.node";
import { driveClock, MORNING } from "../../testing/clock";
import { insert } from "../../testing/location.node";
import { locationWith } from "../../testing/locationWith.node";
import { ana, idOf } from "../../testing/people";
import { defaultFlags, getFlags } from "../rules/flags";
import { getShiftsFilter } from "../rules/shifts";
import type { ScheduleShift } from "../rules/types";
import { addGeoLocationToPunch } from "./addGeoLocationToPunch";
import { clockIn, clockOut, endBreak, startBreak } from "./punches";
import { readLatestPunch } from "./readLatestPunch";

const { rows } = locationWith({});
const time = driveClock();
/**
 * Punches take unix seconds, while MORNING is in milliseconds.
 */
const NOW = MORNING / 1000;
const personId = ana.id;

beforeEach(() =>
  connectStore({
    getState: () => ({ deviceAuth: { deviceId: idOf("dev") }, personAuth: { person: {} } }),
    dispatch: () => {},
    onAction: () => () => {},
  }),
);
// Gives `console.error` back, so that a silenced test doesn't hide errors in the next one.
afterEach(() => vi.restoreAllMocks());

const takePhoto = async (name: string) => {
  const photo = { photoPath: `captured/${name}.jpg`, thumbnailPath: `captured/${name}-small.jpg` };
  for (const path of Object.values(photo)) await files.write(path, name);
  return photo;
};
/**
 * Nothing is written at these paths, so storing the photo fails and `commitPunch` has to commit
 * again without it.
 */
const missing = { photoPath: "captured/gone.jpg", thumbnailPath: "captured/gone-small.jpg" };
/**
 * Begins a new intention for each action, as separate taps would.
 */
const save = () => createIntention().begin().commit;

test("a day at work, with photos where they can be kept, is what the next tap finds", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  expect(await readLatestPunch(personId)).toBeNull();
  const flags = { ...defaultFlags, lateInFlag: true, overMaxShift: true };
  const punch = await clockIn(save(), {
    personId,
    clockInTimestamp: NOW,
    flags,
    photo: await takePhoto("morning"),
  });
  // The photo is stored under a new name of 32 hex digits, not as "morning.jpg".
  expect(punch.photoName).toMatch(/^[a-f0-9]{32}\.jpg$/);
  const pause = await startBreak(save(), {
    clockPunchId: punch.id,
    startTimestamp: NOW + 60,
    photo: missing,
  });
  expect(pause.photoName).toBeNull();
  expect(await readLatestPunch(personId)).toEqual({
    id: punch.id,
    clockInTimestamp: NOW,
    clockOutTimestamp: null,
    shiftActivities: [{ id: pause.id, startTimestamp: NOW + 60, endTimestamp: null }],
  });
  await endBreak(save(), { id: pause.id, endTimestamp: NOW + 120, photo: missing });
  await clockOut(save(), { id: punch.id, clockOutTimestamp: NOW + 180, flags, photo: missing });
  expect(await readLatestPunch(personId)).toMatchObject({
    clockOutTimestamp: NOW + 180,
    shiftActivities: [{ endTimestamp: NOW + 120 }],
  });
  const [stored] = await rows("SELECT * FROM ClockPunch");
  // Both calls got the same flags, but `clockIn` passes on only `lateInFlag` and `clockOut` only
  // `overMaxShift`. Finding both as 1 shows that clocking out kept what clocking in had stored.
  expect(stored).toMatchObject({ lateInFlag: 1, noShiftFlag: 0, overMaxShift: 1, outPhotoId: null });
  // A punch or break whose time can't be read is missed, and doesn't keep people from clocking in or out.
  const soon = "soon" as unknown as number;
  await insert("ClockPunch", [{ id: idOf("damaged"), personId: idOf("ana"), clockIn: soon }]);
  // The column holds the bare id, so the global id of the punch is unpacked first.
  await insert("ShiftActivity", [{ id: idOf("damaged"), clockPunchId: getId(punch.id), startTime: soon }]);
  // `toMatchObject` also compares the length of arrays, so a damaged break in the list would fail
  // here.
  expect(await readLatestPunch(personId)).toMatchObject({
    id: punch.id,
    shiftActivities: [{ id: pause.id }],
  });
});

test("whoever is at work can end it, though a tablet whose clock was ahead has a later punch of them", async () => {
  // Already closed, but begun at NOW + 9000, long after the punch at NOW + 240 below. The open
  // punch has to win over it.
  const later = { id: idOf("ahead"), personId: idOf("ana"), clockIn: NOW + 9000, clockOut: NOW + 9060 };
  await insert("ClockPunch", [later, { id: idOf("timeless"), personId: idOf("ana") }]);
  const { id } = await clockIn(save(), { personId, clockInTimestamp: NOW + 240, flags: defaultFlags });
  expect(await readLatestPunch(personId)).toMatchObject({ id, clockOutTimestamp: null });
  await clockOut(save(), { id, clockOutTimestamp: NOW + 270, flags: defaultFlags });
  // With no punch open, the latest clock-in counts again: 9000 is after 240.
  expect(await readLatestPunch(personId)).toMatchObject({ clockOutTimestamp: later.clockOut });
});

test("where a punch was made is noted once it is known, and nobody waits for long", async () => {
  const punch = await clockIn(save(), { personId, clockInTimestamp: NOW + 300, flags: defaultFlags });
  // Not awaited yet: the call has begun to watch the position when it returns, and ends only after
  // a move.
  const noted = addGeoLocationToPunch(punch.id, "inGeoLocationId");
  testPosition.move({ latitude: 43.65, longitude: -70.25, accuracy: 10 });
  // Comes after the watch has ended, so the first position stays.
  testPosition.move({ latitude: 1, longitude: 1, accuracy: 10 });
  await noted;
  const never = addGeoLocationToPunch(punch.id, "outGeoLocationId");
  // As long as LONGEST_WAIT, so the timer ends the watch with null and no mutation is sent.
  await time.advance(30_000);
  await never;
  testPosition.move({ latitude: 2, longitude: 2, accuracy: 10 });
  expect(
    await rows(
      `SELECT latitude, longitude, GeoLocation.type, outGeoLocationId FROM ClockPunch
        JOIN GeoLocation ON GeoLocation.id = inGeoLocationId`,
    ),
  ).toEqual([{ latitude: 43.65, longitude: -70.25, type: 1, outGeoLocationId: null }]);
});

test("a punch is compared with the shift as it was published last", async () => {
  const [HOUR, MINUTE] = [3600, 60];
  const start = NOW + 2 * HOUR;
  const moved = { parentId: idOf("first"), personId: idOf("ana") };
  const from = (startTime: number) => ({ startTime, endTime: startTime + 8 * HOUR });
  // The company's server sends every version of a shift.
  await insert("ScheduleShift", [
    { ...moved, id: idOf("first"), ...from(start - 3 * HOUR), currentPublishedVersion: 0 },
    { ...moved, id: idOf("second"), ...from(start), currentPublishedVersion: 1 },
    { ...moved, id: idOf("draft"), ...from(start + HOUR), currentPublishedVersion: 0 },
    { ...moved, id: idOf("new"), parentId: idOf("new"), ...from(start - HOUR) },
  ]);
  const settings = { flagOutsideWindow: true, punchWindow: 15 * MINUTE };
  const compare = async (at: number, clockInTimestamp?: number) => {
    // An earlier clock-in makes the compared punch a clock-out.
    const latestClockPunch = clockInTimestamp ? { id: "punch", clockInTimestamp } : null;
    const filter = getShiftsFilter({ id: personId, latestClockPunch }, at, settings);
    const text = `query ($filter: ScheduleShiftsFilter) {
      scheduleShifts(filter: $filter) { id startTimestamp endTimestamp } }`;
    const { data } = await executeLocal({ text, variables: { filter }, context: { personId: null } });
    const shifts = data?.scheduleShifts as readonly ScheduleShift[];
    return getFlags(shifts, at, !clockInTimestamp, latestClockPunch, settings);
  };
  // 12 minutes early is within the window of 15. Measured against "draft" it would be 72 minutes
  // early, and against "new" 48 minutes late.
  expect(await compare(start - 12 * MINUTE)).toMatchObject({ earlyInWithinPunchWindow: true });
  // Exactly at the end of the published shift, a difference of 0 counts as late within the window.
  expect(await compare(start + 8 * HOUR, start)).toMatchObject({ lateOutWithinPunchWindow: true });
});

/*
 * Runs signOutElsewhere on a store and a location's database with a driven clock, and checks who
 * is still signed in once a punch or a break has arrived. The task compares the times in the
 * records with the moment of the sign-in, so each test sets the clock, signs in and only then
 * writes.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { authSaga } from "../../auth/tasks/session";
import { dbManager } from "../../database";
import { rootReducers } from "../../shell/store/rootReducers";
import { deviceAuthResponse, DeviceMode } from "../../state/auth/deviceAuth";
import { selectAuthedPersonId, userLogin, userLogout } from "../../state/auth/personAuth";
import { driveClock } from "../../testing/clock";
import { insert, leaveLocation, openLocation, PERSON } from "../../testing/location.node";
import { ana, idOf } from "../../testing/people";
import { openStore, type TestStore } from "../../testing/store";
import { signOutElsewhere } from "./signOutElsewhere";

const clock = driveClock();
const at = (hour: number, minute = 0) => new Date(2026, 2, 11, hour, minute).getTime();
const HOUR = 3600;
/**
 * Both id and parentId of the punch, and the clockPunchId of the break, because the query joins
 * breaks by parentId.
 */
const PUNCH = idOf("punch");
let store: TestStore;

beforeEach(async () => {
  await openLocation();
  store = openStore(rootReducers);
  store.runTask(authSaga);
});
afterEach(leaveLocation);

const signIn = (timeout?: number) => {
  store.runTask(signOutElsewhere);
  store.dispatch(userLogin(ana, timeout));
};

const isSignedIn = () => selectAuthedPersonId(store.state) !== undefined;
const insertPunch = (clockOut: number | null = null, personId = PERSON) =>
  insert("ClockPunch", [
    { id: PUNCH, parentId: PUNCH, personId, clockIn: at(9) / 1000, clockOut: clockOut && clockOut / 1000 },
  ]);
const insertBreak = (start: number, end: number | null = null) =>
  insert("ShiftActivity", [
    { id: idOf("lunch"), clockPunchId: PUNCH, startTime: start / 1000, endTime: end && end / 1000 },
  ]);

// The sign-in is at 11:50, so stops at 11:40 or 11:00 don't count. A break that is over does, if
// it began later.
test.each<readonly [event: string, isSignedOut: boolean, arrive: () => Promise<unknown>]>([
  ["has clocked out", true, () => insertPunch(at(12))],
  ["is on a break", true, () => insertPunch().then(() => insertBreak(at(12)))],
  ["has had a break", true, () => insertPunch().then(() => insertBreak(at(12), at(12, 30)))],
  ["had clocked out before that", false, () => insertPunch(at(11, 40))],
  ["had a break before that", false, () => insertPunch().then(() => insertBreak(at(11), at(11, 30)))],
  ["has a colleague who has clocked out", false, () => insertPunch(at(12), idOf("ben"))],
])("whoever is signed in and %s is signed out: %s", async (_event, isSignedOut, arrive) => {
  clock.set(at(11, 50));
  signIn();
  clock.set(at(13));
  await arrive();
  // The pause of 15 seconds starts only when the task has noticed the write, so the session
  // outlasts 16 seconds and is gone by 18.
  await clock.advance(16_000);
  expect(isSignedIn()).toBe(true);
  await clock.advance(2000);
  expect(isSignedIn()).toBe(!isSignedOut);
});

test.each([
  ["where a session may rest all day", 8 * HOUR, DeviceMode.Shared],
  ["on their own phone", 1800, DeviceMode.Personal],
])("whoever has clocked out stays signed in %s", async (_where, timeout, deviceMode) => {
  // Has to come before signIn, as the task reads the kind of device just once, when it starts.
  store.dispatch(deviceAuthResponse({ deviceMode }));
  signIn(timeout);
  await clock.advance(60_000);
  await insertPunch(clock.now());
  await clock.advance(60_000);
  expect(isSignedIn()).toBe(true);
});

test("whoever has clocked out and signs in again right after it stays signed in", async () => {
  signIn();
  await clock.advance(60_000);
  await insertPunch(clock.now());
  await clock.advance(10_000);
  // Ends the pause that is already running, and the new session counts only stops after its own
  // start, ten seconds past the clock-out.
  store.dispatch(userLogout());
  store.dispatch(userLogin(ana));
  await clock.advance(60_000);
  // Touches the punch without changing its times, so the task looks again and must not take the
  // old clock-out for a new one.
  await dbManager.runWriteQuery("UPDATE ClockPunch SET outGeoLocationId = 'door'");
  await clock.advance(60_000);
  expect(isSignedIn()).toBe(true);
});

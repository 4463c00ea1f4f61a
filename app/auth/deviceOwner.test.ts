/*
 * Checks what a device does for the person it belongs to: it signs them in at the start, and gives
 * up its data once they have left. Each test runs against a freshly downloaded location with Priya
 * as the owner. `belongTo` sets the device's mode and owner, and `setActive` changes her row on
 * the server through another device, so this one learns of it only by a sync. Time is driven by
 * hand, and `pass` moves it on until an expectation holds.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { FILE_TYPES, graphQLDeviceAuth } from "../core/constants";
import { toGlobalId } from "../core/globalId";
import { getFullPath } from "../database/paths";
import { cookies } from "../platform/cookies";
import { files } from "../platform/files";
import { testRestart } from "../platform/restart/index.node";
import { sqlite } from "../platform/sqlite";
import { deviceAuthResponse, DeviceMode } from "../state/auth/deviceAuth";
import { userLogin } from "../state/auth/personAuth";
import { initialSyncDone } from "../state/syncInfo";
import { receiveData } from "../sync/engine/receive";
import { fileUploadSaga } from "../sync/tasks/fileUploadTask";
import { driveClock } from "../testing/clock";
import { connectDevice } from "../testing/connectDevice.node";
import { type RunningLocation, startLocation } from "../testing/runningLocation.node";
import { followOwner, leaveWithOwner } from "./tasks/ownerLeft";
import { authSaga, autoLoginPerson } from "./tasks/session";

let location: RunningLocation;
/**
 * `id` is that of the row in Person, `userId` that of the account. The tests need both, because a
 * device may have stored either.
 */
let owner: Record<"id" | "userId", string>;
let restarts: string[];
let stopHearing: () => void;
const time = driveClock();
const clearCookies = vi.spyOn(cookies, "clear");

beforeEach(async () => {
  clearCookies.mockClear();
  location = await startLocation();
  await location.download();
  const [row] = await location.write.runQuery("SELECT id, userId FROM Person WHERE firstName = 'Priya'");
  owner = { id: String(row?.id), userId: String(row?.userId) };
  restarts = [];
  stopHearing = testRestart.subscribe((kind) => void restarts.push(kind));
});
// The location collects errors while it runs, so a test also fails here for one that its own
// expectations missed.
afterEach(async () => {
  stopHearing();
  await location.stop();
  expect(location.errors).toEqual([]);
});

/** The owner has connected the device with their account. */
const belongTo = (deviceMode: DeviceMode, userId = owner.userId) =>
  location.dispatch(deviceAuthResponse({ deviceMode, userId }));

/** A manager deletes the owner's account at another device, or brings it back. */
const setActive = async (active: 0 | 1) => {
  // The whole row is sent back with `active` changed, so that no other field of the person is
  // lost.
  const [row] = location.server.database().query("SELECT * FROM Person WHERE id = ?", owner.id);
  await (await connectDevice(location.server.address)).syncUp("Person", { ...row, active });
};

/** Lets time pass until this holds. */
const pass = (check: () => unknown) =>
  vi.waitFor(async () => {
    // Time stands still while a request is open. The server answers in real time, and moving on a
    // second with every try could run the app into a timeout that has nothing to do with the test.
    if (!location.requests.isAnyOpen()) await time.advance(1000);
    await check();
  });

const writeNote = async () => {
  const notes = location.write.getRepository("Note");
  notes.create({ body: "test" });
  await notes.save();
};
const sentTo = (path: string) => location.requests.sent.filter((request) => request.path === path).length;
const notesThere = () => location.server.database().query("SELECT id FROM Note WHERE body = 'test'");

// The owner's row is found by either id. Cookies must stay, since the person remains signed in on
// their own device.
test.each([
  ["an id of its own", () => owner.userId],
  ["that of its person", () => owner.id],
])("whoever has an account with %s is signed in on their own device, with their token", async (_, getId) => {
  belongTo(DeviceMode.Employee, getId());
  location.start(authSaga);
  await location.run(autoLoginPerson);
  expect(location.state.personAuth.person.firstName).toBe("Priya");
  await pass(() => expect(location.state.personAuth.graphQLToken).toBeTruthy());
  expect(clearCookies).not.toHaveBeenCalled();
});

test("a shared device starts signed out of web pages, too", async () => {
  belongTo(DeviceMode.Shared);
  await location.run(autoLoginPerson);
  expect(clearCookies).toHaveBeenCalledOnce();
});

test("whoever isn't known to the location by their account signs in with the PIN, and has a token, too", async () => {
  belongTo(DeviceMode.Personal, "nobody's");
  location.start(authSaga);
  await location.run(autoLoginPerson);
  // A minute passes before the count, as zero requests right after the start would prove nothing.
  // The token is asked for only when the PIN has told who is there.
  await time.advance(60_000);
  expect(sentTo(`${graphQLDeviceAuth}/person`)).toBe(0);
  location.dispatch(userLogin({ id: toGlobalId("Person", owner.id) }));
  await pass(() => expect(location.state.personAuth.graphQLToken).toBeTruthy());
});

test.each([
  [DeviceMode.Employee, ["restart"]],
  [DeviceMode.Personal, ["restart"]],
  [DeviceMode.Shared, []],
])("with the sync that tells of it, a device that is %s does this: %j", async (mode, expected) => {
  belongTo(mode);
  location.start(followOwner);
  await setActive(0);
  await receiveData(location.write);
  // For a shared device the expected list is empty and would match at once. These ten seconds give
  // a wrong restart time to happen.
  await time.advance(10_000);
  await pass(() => expect(restarts).toEqual(expected));
});

test("somebody who was deleted by mistake finds everything as it was", async () => {
  belongTo(DeviceMode.Employee);
  await setActive(0);
  await receiveData(location.write);
  await writeNote();
  // The device has already received the deletion and isn't told of the return. `leaveWithOwner`
  // has to find out for itself before it removes anything, and the note still has to reach the
  // server.
  await setActive(1);
  let isBack = false;
  void location.run(leaveWithOwner).then(() => (isBack = true));
  await pass(() => expect(isBack).toBe(true));
  expect(await sqlite.list()).toEqual([`${location.locationId}.db`]);
  expect(notesThere()).toHaveLength(1);
});

test("the data go only when everything has reached the server", async () => {
  belongTo(DeviceMode.Employee);
  await writeNote();
  const photos = location.write.getRepository("File");
  const { id } = photos.create({ type: FILE_TYPES.ITEM_RESULT, uploaded: 0, local: "photo.jpg" });
  await photos.save();
  await files.write(getFullPath("photo.jpg", location.locationId), "photo");
  await setActive(0);
  const letThrough = location.server.faults.add({ kind: "fail", status: 503, path: "/api/syncUp" });
  location.start(fileUploadSaga);
  location.dispatch(initialSyncDone());
  location.start(leaveWithOwner);
  // At least five uploads have been refused by now, and the database must still be there: neither
  // repeated failure nor passing time may count as sent.
  await pass(() => expect(sentTo("/api/syncUp")).toBeGreaterThan(4));
  expect(await sqlite.list()).toEqual([`${location.locationId}.db`]);

  letThrough();
  // The key goes when the device has left. By then the note and the photo's `uploaded` mark must
  // be on the server, because the local copies are gone.
  await pass(() => expect(location.state.deviceAuth.deviceKey).toBeNull());
  expect(await sqlite.list()).toEqual([]);
  expect(notesThere()).toHaveLength(1);
  expect(location.server.database().query("SELECT uploaded FROM File WHERE id = ?", id)).toEqual([
    { uploaded: 1 },
  ]);
  expect(location.server.registry.device(location.connection.credentials.deviceId)?.state).toBe("deleted");
});

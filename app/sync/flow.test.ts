/*
 * Runs all sync tasks of a location against a test server and moves the time by hand. A saved row
 * leaves a mark in DirtyEvent, `emitNewDirtyRecord` tells the tasks of it, and they send it after
 * a pause. The tests set faults or hooks on the server's answers, let the time pass, and look at
 * the requests, the state and the server's rows. Moving the clock only sets off what is due;
 * `vi.waitFor` then gives the started work the chance to finish.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { DEVICE_DELETED_STATUS_CODE, deviceStatus, FILE_TYPES } from "../core/constants";
import { takeAction } from "../core/store/bridge";
import { nowInSeconds } from "../core/time";
import { dbManager } from "../database";
import { ItemType } from "../database/entities";
import { emitNewDirtyRecord } from "../database/localChanges";
import { getFullPath } from "../database/paths";
import { clock } from "../platform/clock/index.node";
import { files } from "../platform/files";
import { sqlite } from "../platform/sqlite";
import { updatePreferenceIn } from "../state/settings/deviceSettings";
import {
  initialSyncDone,
  selectDirtyEventCount,
  syncManual,
  syncUpDone,
  updateSyncItem,
} from "../state/syncInfo";
import { driveClock } from "../testing/clock";
import { connectDevice } from "../testing/connectDevice.node";
import { startLocation, type RunningLocation } from "../testing/runningLocation.node";
import { LAST_SYNC_ID } from "./engine/lastSync";
import { writeLiveUpdates } from "./live/SyncConnection";
import { sendLastChanges } from "./sendLastChanges";
import { selectIncompleteFileUploads } from "./state/fileUpload";
import { fileUploadSaga } from "./tasks/fileUploadTask";
import { notifyLongTimeSinceSync } from "./tasks/longTimeSinceSync";
import { syncTasks } from "./tasks/rootTask";
import { syncDown } from "./tasks/syncDownTask";
import { syncUpWorker } from "./tasks/syncUpWorker";

const UP = "/api/syncUp";
const DOWN = "/api/syncDown";

let location: RunningLocation;
const time = driveClock();

beforeEach(async () => {
  location = await startLocation();
  await location.download();
  // Marks that the download may have left would go up by themselves and spoil the counts of
  // requests.
  await location.write.executeSql([["DELETE FROM DirtyEvent"]]);
  location.start(syncTasks);
  // The tasks begin with a sync down. Waiting for its end gives each test a quiet start, with one
  // such request already counted.
  await vi.waitFor(() => expect(sentTo(DOWN)).toBe(1));
  await vi.waitFor(() => expect(location.state.syncInfo.syncingDown).toBe(false));
});
afterEach(async () => {
  vi.restoreAllMocks();
  await location.stop();
  // Checked after the stop, so that an error while the tasks are being ended fails the test too.
  expect(location.errors).toEqual([]);
});

/**
 * Compares whole paths. The pages of the first download, whose path begins with that of the sync
 * down, are therefore not counted with it.
 */
const sentTo = (path: string) => location.requests.sent.filter((request) => request.path === path).length;

/**
 * Only writes the row and its mark. The sync tasks are not told, so nothing goes up because of
 * this call alone.
 */
const saveNote = async (body: string) => {
  const notes = location.write.getRepository("Note");
  notes.create({ body });
  await notes.save();
};
/** Writes a note with its mark, as a mutation does. */
const writeNote = async (body: string) => {
  await saveNote(body);
  emitNewDirtyRecord();
};
/**
 * The filter keeps out notes that the server had before. Sorting makes the result independent of
 * the order in which they arrived.
 */
const notesThere = () =>
  location.server
    .database()
    .query("SELECT body FROM Note WHERE body LIKE 'test%' ORDER BY body")
    .map(({ body }) => body);

/** Until a whole sync has failed. Gives the function that brings the server back. */
const loseServer = async () => {
  // The path is the beginning of both the upload's and the download's, so neither direction gets
  // an answer.
  const bringBack = location.server.faults.add({ kind: "loseAnswer", path: "/api/" });
  await writeNote("test");
  await time.advance(10_000);
  await vi.waitFor(() => expect(location.state.syncInfo.serverStatus).toBe("unreachable"));
  await vi.waitFor(() => expect(location.state.syncInfo.syncingUp).toBe(false));
  // The upload has failed by now. The sync down comes shortly after it, and its error is the sign
  // that the whole pass is over.
  await time.advance(2000);
  await vi.waitFor(() => expect(location.state.syncInfo.syncDownError).toBeTruthy());
  return bringBack;
};

test("a burst of changes goes up at once, ten seconds after the last", async () => {
  await writeNote("test 1");
  await time.advance(9_000);
  await writeNote("test 2");
  // The second note has started the wait anew: 9,000 + 9,999 ms after the first note nothing has
  // gone up, and one more millisecond makes ten seconds since the second.
  await time.advance(9_999);
  expect(sentTo(UP)).toBe(0);
  await time.advance(1);
  await vi.waitFor(() => expect(notesThere()).toEqual(["test 1", "test 2"]));
  expect(sentTo(UP)).toBe(1);
});

// With 8 seconds between them, notes come at 0, 8, 16 and 24 seconds. Ten seconds after the last
// would be 34, but it goes up at 30, since the pause is already longer than three seconds. With
// 2.5 seconds between them no pause is long enough, and the limit of 45 seconds decides.
test.each([
  ["in the first pause of three seconds after half a minute", 8000, 30_000],
  ["after 45 seconds if there is no such pause", 2500, 45_000],
])("changes that follow closely on each other go up %s", async (_, between, limit) => {
  const end = time.now() + limit;
  // Stops one millisecond before the limit: the last step is cut to `left - 1`, for example from
  // 8000 to 5999 at 24 seconds.
  for (let left = limit; left > 1; left = end - time.now()) {
    await writeNote("test");
    await time.advance(Math.min(between, left - 1));
  }
  expect(sentTo(UP)).toBe(0);
  await time.advance(1);
  await vi.waitFor(() => expect(sentTo(UP)).toBe(1));
});

test("what is changed while earlier changes go up may be put right first, and goes up ten seconds later", async () => {
  await writeNote("test 1");
  // Without telling of it, as a file that has arrived.
  location.requests.beforeAnswer(UP, () => saveNote("test 2"));
  await time.advance(10_000);
  await vi.waitFor(() => expect(location.state.syncInfo.lastSyncedUpTables).toEqual(["Note"]));
  // The second note was saved while the request was under way. It must not be taken for sent, so
  // it is missing on the server and still counts as unsaved.
  expect([notesThere(), selectDirtyEventCount(location.state)]).toEqual([["test 1"], 1]);
  // Nobody has told of the second note. The finished upload itself has to notice the mark that is
  // left and start another wait.
  await time.advance(10_000);
  await vi.waitFor(() => expect(notesThere()).toEqual(["test 1", "test 2"]));
});

test("the others hear of a new file as soon as they can have it, also when the next one fails", async () => {
  location.start(fileUploadSaga);
  location.dispatch(initialSyncDone());
  await time.advance(10_000);
  const photos = location.write.getRepository("File");
  const photo = { type: FILE_TYPES.INFORMATION, uploaded: 0, fileExtension: "jpg" };
  const { id } = photos.create(photo);
  // The local name contains the id, which is known only once the row has been created.
  photos.update({ id, local: `${id}.jpg` });
  const { id: brokenId } = photos.create({ ...photo, local: "broken.jpg" });
  const statusOf = (fileId: string) => location.state.fileUpload.get(fileId)?.status;
  // Taken before the spy is set, because the replacement would otherwise call itself.
  const read = files.uploadSource.bind(files);
  vi.spyOn(files, "uploadSource").mockImplementation(async (path) => {
    if (!path.includes("broken")) return read(path);
    // Holds the broken photo back until the good one is complete, so that the failure is sure to
    // come last and could hide the success.
    await vi.waitFor(() => expect(statusOf(id)).toBe("complete"));
    throw new Error("It cannot be read");
  });
  await files.write(getFullPath(`${id}.jpg`, location.locationId), "photo");
  await photos.save();
  emitNewDirtyRecord();
  await time.advance(10_000);
  await vi.waitFor(() => expect([id, brokenId].map(statusOf)).toEqual(["complete", "error"]));
  await vi.waitFor(() => expect(location.state.syncInfo.syncingUp).toBe(false));
  // The arrival changes the photo's row once more. This leaves time for the usual ten seconds and
  // the upload after them.
  await time.advance(12_000);
  const there = () => location.server.database().query("SELECT uploaded FROM File WHERE id = ?", id);
  await vi.waitFor(() => expect(there()).toEqual([{ uploaded: 1 }]));
});

test("what was entered without a network goes up once there is one", async () => {
  location.dispatch(updateSyncItem("connectivityStatus", "none"));
  await writeNote("test");
  // Six times the usual wait, so it is the missing network and not the pause that holds the note
  // back.
  await time.advance(60_000);
  expect(sentTo(UP)).toBe(0);
  location.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  // The time is not moved here: the return of the network starts the upload, without another ten
  // seconds.
  await vi.waitFor(() => expect(notesThere()).toEqual(["test"]));
});

test("what the answers of two devices add up to goes up by itself", async () => {
  // An open yes or no answer in an open list, so that completing it lowers the list's count of
  // incomplete items by one.
  const [item] = await location.write.runQuery(`SELECT item.id, item.listInstanceId FROM ItemResult item
    JOIN ItemTemplate template ON template.id = item.itemTemplateId
    JOIN ListInstance list ON list.id = item.listInstanceId
    WHERE template.type = ${ItemType.YesNo} AND item.completionTime IS NULL AND list.completionTime IS NULL LIMIT 1`);
  const countThere = () =>
    Number(
      location.server
        .database()
        .query("SELECT incompleteCount FROM ListInstance WHERE id = ?", String(item?.listInstanceId))[0]
        ?.incompleteCount,
    );
  const before = countThere();
  const other = await connectDevice(location.server.address);
  const completionTime = nowInSeconds();
  // Sends the answer alone, without the new count of the list. The server's count therefore
  // changes only when a device works it out and sends it.
  await other.syncUp("ItemResult", {
    id: item?.id,
    syncedTime: completionTime,
    resultDouble: 1,
    completionTime,
  });
  // Only a sync down is asked for, so the later upload can't come from this request.
  location.dispatch(syncManual({ shouldSyncUp: false }));
  await vi.waitFor(() => expect(sentTo(DOWN)).toBe(2));
  await vi.waitFor(() => expect(location.state.syncInfo.syncingManually).toBe(false));
  await time.advance(10_000);
  // The count was worked out from the downloaded answer and went up after the usual wait, though
  // nobody entered anything here.
  await vi.waitFor(() => expect(countThere()).toBe(before - 1));
});

// In the second case a table that this database does not know stands before the corrected row. It
// must not keep the rows after it from being written.
test.each([
  ["while the answer that this device has sent is being downloaded", []],
  ["together with what only a newer version knows", [{ table: "Newer", keys: ["id"], rows: [["1"]] }]],
])("what somebody else corrects comes within seconds, also %s", async (_name, more) => {
  const [id = ""] = await location.openItems();
  const answers = location.write.getRepository("ItemResult");
  answers.update({ id, resultText: "mine" });
  await answers.save();
  await location.run(syncUpWorker);
  const other = await connectDevice(location.server.address);
  // Listens before the download starts, since the action could otherwise pass unnoticed.
  const isNextPass = takeAction(syncUpDone);
  // The correction and its live update both arrive while the download is waiting for its answer.
  // Whichever is written last, "mine" must not come back.
  location.requests.beforeAnswer(DOWN, async () => {
    await other.syncUp("ItemResult", { id, syncedTime: nowInSeconds(), resultText: "corrected" });
    const [row = {}] = location.server.database().query("SELECT * FROM ItemResult WHERE id = ?", id);
    // Keys and values are taken from the same row, so each value stands at the place of its
    // column.
    const live = { table: "ItemResult", keys: Object.keys(row), rows: [Object.values(row)] };
    await writeLiveUpdates(location.write, [...more, live], nowInSeconds());
  });
  await location.run(syncDown);
  await isNextPass;
  await time.advance(2000);
  const read = () => answers.findOne({ where: { id } });
  await vi.waitFor(async () => expect(await read()).toMatchObject({ resultText: "corrected" }));
});

test("what is entered while the server can't be reached counts as unsaved", async () => {
  location.server.faults.add({ kind: "loseAnswer", path: "/api/" });
  // A support file also leaves a row to be sent, but the count below is 1, for the note alone.
  // Such files are not something that a person would miss.
  const support = location.write.getRepository("File");
  support.create({ type: FILE_TYPES.SUPPORT_INFORMATION });
  await support.save();
  await writeNote("test");
  await time.advance(10_000);
  await vi.waitFor(() => expect(location.state.syncInfo.serverStatus).toBe("unreachable"));
  await vi.waitFor(() => expect(location.state.syncInfo.syncingUp).toBe(false));
  expect(selectDirtyEventCount(location.state)).toBe(1);
  for (const body of ["test 2", "test 3"]) await writeNote(body);
  await time.advance(2000);
  // The note that failed and the two entered since make three, although no upload has worked in
  // between.
  await vi.waitFor(() => expect(selectDirtyEventCount(location.state)).toBe(3));
});

test("a server that was away gets everything within two minutes of being back", async () => {
  const bringBack = await loseServer();
  await time.advance(180_000);
  // While the server is away the device keeps asking for its status, which is how it finds out
  // that the server is back.
  await vi.waitFor(() => expect(sentTo(deviceStatus)).toBeGreaterThan(0));

  bringBack();
  await time.advance(70_000);
  await vi.waitFor(() =>
    expect(location.state.syncInfo).toMatchObject({ serverStatus: "reachable", syncUpError: null }),
  );
  await vi.waitFor(async () => expect(await location.write.runQuery("SELECT * FROM DirtyEvent")).toEqual([]));
  // However often the note was sent while answers were lost, it has to be there just once.
  expect(notesThere()).toEqual(["test"]);
});

test.each([
  ["a web server before it answers for it", { kind: "fail", status: 502 }],
  ["no answer comes in time", { kind: "slow", milliseconds: 600_000 }],
] as const)("the server can't be reached when %s", async (_, fault) => {
  location.server.faults.add({ ...fault, path: UP });
  await writeNote("test");
  await time.advance(10_000);
  // Each try moves the clock on by ten seconds, because the request's time limit and its repeats
  // have to run out first. For the slow server that takes more than one step.
  await vi.waitFor(async () => {
    await time.advance(10_000);
    expect(location.state.syncInfo.serverStatus).toBe("unreachable");
  });
});

test("a download that failed is tried again a minute later, also when nothing waits to go up", async () => {
  // Just one request fails, so the repeat a minute later finds a working server.
  location.server.faults.add({ kind: "fail", status: 503, path: DOWN, times: 1 });
  location.dispatch(syncManual({ shouldSyncUp: false }));
  await vi.waitFor(() => expect(location.state.syncInfo.syncDownError).toBeTruthy());
  expect(location.state.syncInfo.serverStatus).toBe("unreachable");
  const isNextPass = takeAction(syncUpDone);
  // A little more than the minute, as the repeat is due only after it. Nothing was written, so no
  // waiting change could have set it off.
  await time.advance(65_000);
  await isNextPass;
  await time.advance(2000);
  await vi.waitFor(() => expect(location.state.syncInfo.syncDownError).toBeNull());
});

test("after two days without a sync people are told until one works, unless they want no messages", async () => {
  const hours = 3600;
  // Puts the last sync the given number of seconds back, runs the check once and gives the number
  // of messages now showing.
  const notify = async (since: number) => {
    const times = location.write.getRepository("LastSyncedTimes");
    times.update({ id: LAST_SYNC_ID, timestamp: nowInSeconds() - since });
    await times.save();
    await notifyLongTimeSinceSync();
    return location.state.toaster.toastList.length;
  };
  // Two days are 48 × 3600 = 172,800 seconds. One second less is not enough, and exactly that many
  // are.
  expect(await notify(48 * hours - 1)).toBe(0);
  location.dispatch(updatePreferenceIn(["general", "showInAppNotifications"], false));
  expect(await notify(48 * hours)).toBe(0);
  location.dispatch(updatePreferenceIn(["general", "showInAppNotifications"], true));
  expect(await notify(48 * hours)).toBe(1);

  location.server.faults.add({ kind: "fail", status: 503, path: DOWN, times: 1 });
  location.dispatch(syncManual({ shouldSyncUp: false }));
  await vi.waitFor(() => expect(location.state.syncInfo.syncDownError).toBeTruthy());
  // A sync that fails leaves the message standing. Only the next one, which works, takes it away.
  expect(location.state.toaster.toastList).toHaveLength(1);
  location.dispatch(syncManual({ shouldSyncUp: false }));
  await vi.waitFor(() => expect(location.state.toaster.toastList).toEqual([]));
});

test("a clock that is wrong by a week, or set right again, leads to no such message", async () => {
  const right = clock.now();
  const week = 7 * 86_400_000;
  // The versions of the server's rows are ahead since its own clock was.
  location.serverClock.ahead = week / 7;
  location.server.database().clock.read();
  // Going from a week ahead to a week behind puts the stored time two weeks in the future. Setting
  // the clock right then makes it look a week old, well over the two days.
  for (const wrong of [week, -week, 0]) {
    time.set(right + wrong);
    // The server's clock runs relative to the device's. Moving it the other way by the same amount
    // keeps the server at the right time.
    location.serverClock.ahead = -wrong;
    location.dispatch(syncManual({ shouldSyncUp: false }));
    await vi.waitFor(() => expect(location.state.syncInfo.syncingManually).toBe(false));
    await notifyLongTimeSinceSync();
    expect(location.state.toaster.toastList).toEqual([]);
    // The last sync has to be kept in the device's own time, right or wrong, or its age would come
    // out wrong by days.
    expect(Math.abs(nowInSeconds() - location.state.syncInfo.lastSynced)).toBeLessThan(60);
  }
});

test("a newer request ends a manual sync and leaves no flag behind and forgets no photo", async () => {
  await writeNote("test");
  const photos = location.write.getRepository("File");
  const photo = photos.create({ type: FILE_TYPES.ITEM_RESULT, uploaded: 0, local: "photo.jpg" });
  await photos.save();
  // A placeholder until the promise hands over its `resolve`, which happens at once. Calling
  // `answer` later lets the server's held answer go.
  let answer = () => {};
  const isAnswered = new Promise<void>((resolve) => (answer = resolve));
  location.requests.beforeAnswer(UP, () => isAnswered);
  location.dispatch(syncManual());
  // Two records are going up, the note and the photo's row.
  await vi.waitFor(() =>
    expect(location.state.syncInfo).toMatchObject({ syncingManually: true, recordUpload: 2 }),
  );
  // Asks for neither direction, so it ends the running sync without starting another. The check
  // after it does not wait: the flags have to be cleared at once.
  location.dispatch(syncManual({ shouldSyncUp: false, shouldSyncDown: false }));
  expect(location.state.syncInfo).toMatchObject({
    syncingManually: false,
    syncingUp: false,
    recordUpload: 0,
  });
  // The running upload is completed, and its rows are not sent twice.
  answer();
  await vi.waitFor(async () => expect(await location.write.runQuery("SELECT * FROM DirtyEvent")).toEqual([]));
  // The row has gone up, but the photo itself has not. Although its sync was ended, it must still
  // be queued as a file to upload.
  await vi.waitFor(() =>
    expect(selectIncompleteFileUploads(location.state)).toMatchObject([{ id: photo.id }]),
  );
  location.dispatch(syncManual({ shouldSyncDown: false }));
  await vi.waitFor(() => expect(location.state.syncInfo.syncingManually).toBe(false));
  // The last manual sync found no marks, so the first request is still the only one.
  expect(sentTo(UP)).toBe(1);
});

test("a forced error shows as one and keeps what was entered", async () => {
  await writeNote("test");
  location.dispatch(syncManual({ shouldSyncDown: false, forceError: true }));
  await vi.waitFor(() => expect(location.state.syncInfo.syncUpError).toBeInstanceOf(Error));
  // The mark is still there, so the note will be sent by a later sync.
  expect(await location.write.runQuery("SELECT itemId FROM DirtyEvent")).toHaveLength(1);
});

test("before a device is wiped its last changes go up, and it says when they could not", async () => {
  await writeNote("test");
  location.server.faults.add({ kind: "fail", status: 503, path: UP, times: 1 });
  // The fault lasts for one request, so the first call reports a failure and the second sends the
  // same note.
  expect(await sendLastChanges()).toBe(false);
  expect(await sendLastChanges()).toBe(true);
  expect(notesThere()).toEqual(["test"]);

  await writeNote("test 2");
  // A note written during the upload is not part of it. `sendLastChanges` has to look again before
  // it may report success.
  location.requests.beforeAnswer(UP, () => writeNote("test 3"));
  expect(await sendLastChanges()).toBe(true);
  expect(notesThere()).toEqual(["test", "test 2", "test 3"]);

  const photos = location.write.getRepository("File");
  photos.create({ type: FILE_TYPES.ITEM_RESULT, uploaded: 0, local: "photo.jpg" });
  await photos.save();
  // A photo that has not been uploaded would be lost with the device, so it counts even when all
  // rows are up.
  expect(await sendLastChanges()).toBe(false);
});

test("a device that was removed while the server was away forgets the location as soon as it is back", async () => {
  // `close` is for the rest of a run, and another test follows.
  vi.spyOn(dbManager, "close").mockImplementation(async () => {
    await dbManager.closeAllConnections();
  });
  const bringBack = await loseServer();
  // Set while no answer gets through, so the device can learn of it only after the server is back.
  location.server.registry.setDeviceState(location.connection.credentials.deviceId, "deleted");
  bringBack();
  await time.advance(70_000);
  // An empty list means that no database is left on the device, not just that the location was
  // closed.
  await vi.waitFor(async () => expect(await sqlite.list()).toEqual([]));
});

test("a device that was removed forgets the location", async () => {
  location.server.faults.add({ kind: "deviceDeleted" });
  location.dispatch(syncManual());
  await time.advance(2000);
  await vi.waitFor(async () => expect(await sqlite.list()).toEqual([]));
  // The data is gone, but the state still holds the reason, so that the person can be told.
  expect(location.state.deviceAuth.statusCode).toBe(DEVICE_DELETED_STATUS_CODE);
});

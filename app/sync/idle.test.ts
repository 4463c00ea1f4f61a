/*
 * Lets the sync tasks run on a tablet that nobody touches, and moves the clock to where the idle
 * work is due: syncing, pruning old rows, looking for new versions and closing a kiosk. It also
 * covers when the live connection opens and ends. The tasks are not started before each test,
 * because some tests first have to change the server, the kiosk mode or the toggles that the tasks
 * find at their start.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renew } from "../../server/demo/rows";
import { recentEntries } from "../core/logging";
import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../core/time";
import { ItemTemplate } from "../database/entities";
import { InstallMode, overTheAirCheck } from "../device/tasks/overTheAirCheck";
import { device } from "../platform/device";
import { testKiosk } from "../platform/kiosk/index.node";
import { testRestart } from "../platform/restart/index.node";
import { updates } from "../platform/updates";
import { createUnsaved } from "../router";
import { handleLiveSync } from "../shell/startup/featureToggles";
import { deviceAuthResponse, DeviceMode, updateItem } from "../state/auth/deviceAuth";
import { setFeatureToggle } from "../state/featureToggles";
import { reset } from "../state/startup";
import { updateSyncItem } from "../state/syncInfo";
import { driveClock } from "../testing/clock";
import { startLocation, type RunningLocation } from "../testing/runningLocation.node";
import { SyncConnection } from "./live/SyncConnection";
import { SyncManager } from "./live/SyncManager";
import { syncTasks } from "./tasks/rootTask";
import { syncDown } from "./tasks/syncDownTask";

const MINUTE = 60_000;

let location: RunningLocation;
/**
 * Ten in the evening in local time, four hours before a kiosk closes, so that tests which let only
 * minutes pass don't reach that hour.
 */
const time = driveClock(new Date(2026, 2, 11, 22, 0).getTime());

beforeEach(async () => {
  location = await startLocation();
  await location.download();
});
afterEach(async () => {
  vi.restoreAllMocks();
  // The kiosk mode is not part of the location and would otherwise stay on for the next test.
  testKiosk.set(false);
  await location.stop();
  expect(location.errors).toEqual([]);
});

/**
 * Ends when the first sync down is over, so counts of that request start at 1.
 */
const start = async () => {
  location.start(syncTasks);
  await vi.waitFor(() => expect(sent("/api/syncDown")).toBe(1));
  await vi.waitFor(() => expect(location.state.syncInfo.syncingDown).toBe(false));
};
const sent = (path: string) => location.requests.sent.filter((request) => request.path === path).length;

test("while nobody works the tablet syncs, frees its room and looks for a new version", async () => {
  const lists = location.write.getRepository("ListInstance");
  // Finished 61 days ago, which is old enough for the list to be pruned.
  lists.upsert({ id: "old", completionTime: nowInSeconds() - 61 * ONE_DAY_IN_SECONDS, syncedTime: 1 });
  await lists.save();
  const check = vi.spyOn(updates, "check");
  await start();
  // The first download has brought finished rows of other tables too.
  const { pendingDataPrune } = location.state.syncInfo;
  expect(pendingDataPrune).toContain("ListInstance");
  await time.advance(14 * MINUTE);
  // After 14 minutes nothing has happened yet: no second sync, and the rows to prune are still
  // waiting. The next step passes the fifteen minutes.
  expect([sent("/api/syncDown"), location.state.syncInfo.pendingDataPrune]).toEqual([1, pendingDataPrune]);
  await time.advance(MINUTE + 2000);
  await vi.waitFor(() => expect(sent("/api/syncDown")).toBe(2));
  await vi.waitFor(() => expect(location.state.syncInfo.pendingDataPrune).toEqual([]));
  expect(await lists.findOne({ where: { id: "old" } })).toBeNull();
  expect(check).toHaveBeenCalledOnce();
  await time.advance(MINUTE);
  await vi.waitFor(() => expect(check).toHaveBeenCalledTimes(2));
});

test("a work order type that the office archives and brings back has its answers", async () => {
  const database = location.server.database();
  // Used in queries on both the server and the device, since the tables have the same names there.
  const ofType = "listId IN (SELECT id FROM ListTemplate WHERE title = 'Equipment service')";
  // Writes the templates with a new time, so that the next sync down sees them as changed.
  const archive = (isArchived: boolean) => {
    for (const { id } of database.query(`SELECT id FROM ItemTemplate WHERE ${ofType}`))
      renew(database, ItemTemplate, { id: String(id), active: Number(!isArchived) }, nowInSeconds());
  };
  // The inner joins leave out a question whose set of answers is missing, so a template that came
  // back without its options would show as a gap.
  const readAnswers = () =>
    location.write.runQuery(`SELECT item.text, answer.value FROM ItemTemplate item
      JOIN ItemOptionSet answers ON answers.id = item.itemOptionSetId
      JOIN ItemOption answer ON answer.itemOptionSetId = answers.id WHERE ${ofType} AND item.active = 1`);
  const answers = await readAnswers();
  expect(answers).toContainEqual({ text: "Priority", value: "Urgent" });
  archive(true);
  await start();
  expect(await readAnswers()).toEqual([]);
  await time.advance(15 * MINUTE);
  await vi.waitFor(() => expect(location.state.syncInfo.pendingDataPrune).toEqual([]));
  // Here the rows themselves are gone. Before the pruning they were only inactive, which the query
  // for answers can't tell apart.
  expect(await location.write.runQuery(`SELECT id FROM ItemTemplate WHERE ${ofType}`)).toEqual([]);
  archive(false);
  await location.run(syncDown);
  expect(await readAnswers()).toEqual(answers);
});

test("the log follows a new version from the question whether there is one to its start", async () => {
  // The first look finds nothing and the later ones find a version. Of the downloads only the
  // first fails, so the three looks end at three different steps.
  vi.spyOn(updates, "check").mockResolvedValueOnce(false).mockResolvedValue(true);
  vi.spyOn(updates, "download").mockRejectedValueOnce(new Error("no line"));
  const marks = () =>
    recentEntries().flatMap(({ signature, fields }) => (signature === "codePushTag" ? [fields.mark] : []));
  const look = async () => {
    const before = marks().length;
    await location.run(() => overTheAirCheck("test", InstallMode.IMMEDIATE));
    // The log keeps entries from earlier looks, so only marks after `before` count. The last mark
    // of the look is left out.
    return marks().slice(before, -1);
  };
  const steps = (name: string, end: string) => [`${name} started`, `${name} ${end}`];
  const found = steps("checkForUpdate", "finished");
  expect(await look()).toEqual(found);
  expect(await look()).toEqual([...found, ...steps("download", "failed")]);
  expect(await look()).toEqual([...found, ...steps("download", "finished"), ...steps("install", "finished")]);
});

test("a new version waits for what somebody has left unsaved, but no longer than three days", async () => {
  vi.spyOn(updates, "check").mockResolvedValue(true);
  const install = vi.spyOn(updates, "finishUpdate");
  const look = () => location.run(() => overTheAirCheck("test", InstallMode.IMMEDIATE));
  const unsaved = createUnsaved();
  const release = unsaved.hold(async () => false);
  await look();
  // 71 hours after the first look, one short of three days. The next hour makes 72, and the
  // version is installed although something is still held.
  time.set(time.now() + 71 * 60 * MINUTE);
  await look();
  expect(install).not.toHaveBeenCalled();
  time.set(time.now() + 60 * MINUTE);
  await look();
  expect(install).toHaveBeenCalledOnce();
  release();
  // With nothing unsaved any more, the version is installed at the next look, without waiting.
  await look();
  expect(install).toHaveBeenCalledTimes(2);
});

test("a kiosk tablet closes at two in the night, and before its memory runs out", async () => {
  const exits: string[] = [];
  const stop = testRestart.subscribe((request) => exits.push(request));
  testKiosk.set(true);
  // Out of a total of 100 the used memory reads as a percentage: 80 is still allowed, 81 closes
  // the app.
  const memory = { maxMemory: null, freeStorage: null, totalStorage: null, totalMemory: 100 };
  const resources = vi.spyOn(device, "resources").mockResolvedValue({ ...memory, usedMemory: 80 });
  location.dispatch(setFeatureToggle("MOBILE_TARVO_CLOSE_APP_ON_MEMORY_HIGH", true));
  location.dispatch(updateSyncItem("connectivityStatus", "none"));
  // A promise that never settles keeps the live connection from opening during the test.
  vi.spyOn(SyncManager, "establishConnection").mockReturnValue(new Promise(() => {}));
  location.start(syncTasks);
  await time.advance(15 * MINUTE);
  expect([exits, location.state.system.memoryUsage.history.length]).toEqual([[], 1]);
  resources.mockResolvedValue({ ...memory, usedMemory: 81 });
  await time.advance(15 * MINUTE);
  expect(exits).toEqual(["exit"]);
  // Memory is low again, so the second exit can come only from the hour.
  resources.mockResolvedValue({ ...memory, usedMemory: 1 });
  time.set(new Date(2026, 2, 12, 1, 59).getTime());
  // From 1:59 to 2:01, past the hour at which the kiosk closes.
  await time.advance(2 * MINUTE);
  expect(exits).toEqual(["exit", "exit"]);
  stop();
});

test.each([
  ["a kiosk tablet", true, DeviceMode.Personal],
  ["a browser on a device that people share", false, DeviceMode.Shared],
  ["another device, once a feature toggle has changed,", false, DeviceMode.Personal],
])(
  "%s hears from the server at once, with each token anew, until it leaves the location",
  async (_, kiosk, deviceMode) => {
    testKiosk.set(kiosk);
    location.dispatch(setFeatureToggle("MOBILE_DISABLE_LIVE_SYNC", false));
    location.dispatch(updateItem("deviceMode", deviceMode));
    // No real connection is made. The test only needs to see that one is attempted, and with which
    // token.
    const connect = vi.spyOn(SyncConnection.prototype, "connect").mockResolvedValue(false);
    const open = vi.spyOn(SyncManager, "establishConnection");
    const { locationId } = location;
    location.dispatch(deviceAuthResponse({ graphQLToken: "first", companyId: "company" }));
    await start();
    // On a personal device that is no kiosk a token alone opens nothing. Only the changed feature
    // toggle does, which `handleLiveSync` stands for here.
    if (!kiosk && deviceMode === DeviceMode.Personal) {
      location.dispatch(deviceAuthResponse({ graphQLToken: "unused" }));
      expect(open).not.toHaveBeenCalled();
      await handleLiveSync({}, location.state.deviceAuth);
    }
    await vi.waitFor(() => expect(connect).toHaveBeenCalled());
    location.dispatch(deviceAuthResponse({ graphQLToken: "second" }));
    // A new token has to replace the connection that uses the first one, so the latest call must
    // carry it.
    await vi.waitFor(() => expect(open.mock.lastCall?.[0]).toMatchObject({ token: "second" }));
    expect(SyncManager.checkHasConnection(locationId)).toBe(true);
    // The reset stands for leaving the location. A connection that outlived it would go on writing
    // to a location that is no longer open.
    location.dispatch(reset());
    await vi.waitFor(() => expect(SyncManager.checkHasConnection(locationId)).toBe(false));
  },
);

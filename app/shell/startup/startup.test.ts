/*
 * Runs the start-up of a location that was used before on the node versions of the platform
 * modules, and checks the route, the store and the logged entries that come of it. One history,
 * one store and one stored location serve nearly all tests, and these run in order: a start finds
 * the rows, keys and device mode that earlier tests have left, so a test puts back what the next
 * ones must not see. Failures are put in by spies, SQL or harm to the database file. The tests
 * that spoil the database for good come at the end.
 */
import { rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { afterAll, beforeAll, describe, expect, it, onTestFinished, vi } from "vitest";
import { RESTARTED } from "../../core/async/restartable";
import { getContextInfo } from "../../core/context";
import { toGlobalId } from "../../core/globalId";
import { recentEntries } from "../../core/logging";
import { forgetRemoteConsole, saveRemoteConsoleConfig } from "../../core/logging/remoteConsoleConfig";
import { RemoteConsoleManager } from "../../core/logging/RemoteConsoleManager";
import { STORAGE_KEY } from "../../core/storageKeys";
import { removeAllToasts, removeToast, selectToasts } from "../../core/toaster";
import { newId } from "../../core/uuid";
import { LocationDataService } from "../../credentials/locationData";
import { storePersonalMode } from "../../credentials/personalMode";
import { setCurrentLocation } from "../../credentials/storedLocations";
import { dbManager, migrateUp, NewerDatabaseError } from "../../database";
import { uploadLogsAsync } from "../../device/logs";
import { testAppState } from "../../platform/appState/index.node";
import { testBackground } from "../../platform/background/index.node";
import { testClock } from "../../platform/clock/index.node";
import { dataFolder } from "../../platform/dataFolder.node";
import { device } from "../../platform/device";
import { keyValue } from "../../platform/keyValue";
import { testLinks } from "../../platform/links/index.node";
import { testLocale } from "../../platform/locale/index.node";
import { testNetwork } from "../../platform/network/index.node";
import { testNotifications } from "../../platform/notifications/index.node";
import { sqlite } from "../../platform/sqlite";
import { updates } from "../../platform/updates";
import { createHistory } from "../../router";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { DeviceMode, selectLocationName } from "../../state/auth/deviceAuth";
import { loadSettings, selectSettings } from "../../state/settings/companySettings";
import { selectStartupError, selectStartupStep, startup } from "../../state/startup";
import { selectLastSynced, syncInfoSelector, updateSyncItem } from "../../state/syncInfo";
import { initialSync } from "../../sync/initialSync";
import { startConsole } from "../../testing/remoteConsole.node";
import { locationModules } from "../store/areaTasks";
import { configureStore } from "../store/configureStore";
import { onUncaughtError } from "../store/uncaughtError";
import { serverChanges } from "./serverChanges";
import { settingsQuery } from "./settings";

// Vitest moves this above the imports, so the start gets the mock too. It succeeds at once unless
// a test gives it another answer for one call.
vi.mock("../../sync/initialSync", () => ({ initialSync: vi.fn(async () => {}) }));

// Replaces the upload alone and keeps the module's other exports. Its count of calls shows whether
// a background run has sent something.
vi.mock("../../device/logs/upload", async (original) => ({
  ...(await original<object>()),
  uploadLogsAsync: vi.fn(async () => {}),
}));

/**
 * The database file is named after locationId, so a new id for each run can't meet a file that an
 * earlier run has left.
 */
const location = {
  locationId: newId(),
  locationName: "Harbour Kitchen",
  companyId: newId(),
  companyName: "Harbour",
  deviceId: newId(),
  deviceKey: newId(),
};

const history = createHistory();
// The system starts the application like this for a background task.
testAppState.set("background");
/**
 * Starts the root tasks at once, so the app state has to be set before this line. A later start in
 * these tests is only another startup action on the same store.
 */
const store = configureStore(history);

/**
 * Returns as soon as the route is there. Work beside the start may still be running then, which is
 * why many tests go on with vi.waitFor.
 */
const start = async (path: string) => {
  // Without this, a second start that should end at "/home" would find the path of the first one
  // and pass before anything had happened.
  history.startAt("/");
  store.dispatch(startup());
  await vi.waitFor(() => expect(history.location.pathname).toBe(path));
};

/** A device that was used before, without a network now. */
beforeAll(async () => {
  testNetwork.set("none");
  await LocationDataService.setLocationData(location.locationId, { ...location, accessTimestamp: 1000 });
  await setCurrentLocation(location.locationId);
  // The start looks for the file under this name, and the tests near the end harm the same file.
  await dbManager.useDB(`${location.locationId}.db`);
  const { write } = dbManager.connections;
  const { resyncMigrations } = await migrateUp(write);
  // Gives the migrations whose tables are wanted anew a sync time. Tests below set it to NULL
  // again, and then a start calls initialSync.
  await write.getRepository("Migration").setMigrationSyncTime(1000, resyncMigrations);
  const times = write.getRepository("LastSyncedTimes");
  // This timestamp comes back as the last sync in the store, where a test below expects 1000.
  times.create({ id: "APP", timestamp: 1000 });
  const settings = write.getRepository("CompanyGlobalSettings");
  settings.create({ id: newId(), timezone: "America/Denver" });
  await times.save();
  await settings.save({ skipDirtyEvents: true });
  // The start has to open the database by itself, as after a real launch.
  await dbManager.closeAllConnections();
});
afterAll(async () => {
  await dbManager.closeAllConnections();
  // Code that is loaded beside the start can arrive after these tests.
  await vi.dynamicImportSettled();
});

describe("start-up of a known location, without a network", () => {
  it("begins with what a link asked for meanwhile, also when that comes later, and before a new version", async () => {
    const finishUpdate = vi.spyOn(updates, "finishUpdate");
    const id = newId();
    testLinks.receive(`kevra://lists?listInstanceId=${id}`);
    await start(`/lists/history/listInstances/${encodeURIComponent(toGlobalId("ListInstance", id))}`);
    expect(finishUpdate).not.toHaveBeenCalled();
    // The database had no list with this id, so the link led to its history route. Once the row is
    // there, the same link goes on to the list itself, without another start.
    const lists = dbManager.connections.write.getRepository("ListInstance");
    lists.create({ id });
    await lists.save({ skipDirtyEvents: true });
    const opened = `/lists/listInstances/${encodeURIComponent(toGlobalId("ListInstance", id))}`;
    await vi.waitFor(() => expect(history.location).toMatchObject({ pathname: opened, search: "?mode=ALL" }));
    // The link gave the first start its route, and that start left the update alone. This one has
    // no link, ends at the home screen and finishes the update.
    await start("/home");
    expect(finishUpdate).toHaveBeenCalledOnce();
  });

  it("a link leads away from what somebody has entered only when they agree", async () => {
    const entered = history.location.pathname;
    const ask = vi.fn(async () => false);
    const release = history.unsaved.hold(ask);
    testLinks.receive("kevra://lists");
    // An unchanged path proves something only after the question was asked, so the test waits for
    // that first.
    await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce());
    expect(history.location.pathname).toBe(entered);
    ask.mockResolvedValue(true);
    // The refused link isn't kept: it has to come again to be asked about again.
    testLinks.receive("kevra://lists");
    await vi.waitFor(() => expect(history.location.pathname).toBe("/lists"));
    // The history is shared, so a hold left here would still stand in the tests that follow.
    release();
  });

  it("shows the server's rows before the screen that asked for them", async () => {
    // readWaitForSync compares with the text "true", so no other value would count.
    await keyValue.set(STORAGE_KEY.WAIT_FOR_SYNC_DOWN_AFTER_START_UP, "true");
    await keyValue.set(STORAGE_KEY.NAVIGATION, "/workOrders/1");
    await start("/home");
    const { syncDownScreenState } = syncInfoSelector(store.getState());
    // The stored route isn't opened at once. The start shows "/home" with the sync screen, which
    // keeps "/workOrders/1" as the place to go to afterwards.
    expect(syncDownScreenState).toEqual({ visible: true, routeToNavigate: "/workOrders/1" });
    // The next start would read the flag again. The stored route can stay, since getStartRoute
    // reads it only when that flag is set.
    await keyValue.remove(STORAGE_KEY.WAIT_FOR_SYNC_DOWN_AFTER_START_UP);
  });

  it("opens the first route from the device's own data", async () => {
    await start("/home");
    expect(selectStartupStep(store.getState())).toBe("STARTUP_COMPLETE");
    expect(selectLocationName(store.getState())).toBe("Harbour Kitchen");
    expect(selectLastSynced(store.getState())).toBe(1000);
    expect(getContextInfo()).toMatchObject({ locationId: location.locationId, deviceId: location.deviceId });
    // The settings may arrive after the first route, so this value is waited for.
    await vi.waitFor(() => expect(selectSettings(store.getState()).timezone).toBe("America/Denver"));
    expect(initialSync).not.toHaveBeenCalled();
  });

  it("tells a developer's console of itself, and waits for none that is away", async () => {
    const console = await startConsole();
    const config = { host: console.host, port: console.port, connectOnStartup: true, token: "" };
    // Runs also when an expectation fails, so that later starts don't try to reach this console.
    onTestFinished(async () => {
      RemoteConsoleManager.disconnect();
      await forgetRemoteConsole();
    });
    await saveRemoteConsoleConfig(config);
    await start("/home");
    const greeting = expect.objectContaining({ args: ["Remote console initialized"] });
    // The comparison takes in the whole list, so a second greeting or another message would fail
    // the test.
    await vi.waitFor(() => expect(console.heard).toEqual([["log", greeting]]));
    await console.close();
    const connect = vi.spyOn(RemoteConsoleManager, "init");
    await start("/home");
    // Nobody listens at the port any more. The start has reached "/home" all the same, and has
    // tried to connect once.
    await vi.waitFor(() => expect(connect).toHaveBeenCalledOnce());
    await saveRemoteConsoleConfig({ ...config, connectOnStartup: false });
    await start("/home");
    // Still one call: with connectOnStartup off, the last start made no attempt.
    expect(connect).toHaveBeenCalledOnce();
  });

  it("opens on a full device, where new labels cannot be written", async () => {
    // The table is emptied so that labels would have to be inserted, and the trigger makes every
    // insert fail as a lack of room would.
    await dbManager.connections.write.executeSql([
      ["DELETE FROM DateCodeTemplate"],
      ["CREATE TRIGGER Full BEFORE INSERT ON DateCodeTemplate BEGIN SELECT raise(ABORT, 'no room'); END"],
    ]);
    await start("/home");
    // A trigger is part of the database file, so it would stop inserts in the later tests too.
    await dbManager.connections.write.executeSql([["DROP TRIGGER Full"]]);
  });

  it("does not wait for tables that are wanted anew", async () => {
    await dbManager.connections.write.executeSql([["UPDATE Migration SET syncTime = NULL"]]);
    // Fails for one call only. The start has to reach "/home" although the sync it asked for was
    // refused.
    vi.mocked(initialSync).mockRejectedValueOnce(new Error("no network"));
    await start("/home");
    expect(initialSync).toHaveBeenCalledOnce();
  });

  it("waits for nobody when the server never answers, with an old token and tables wanted anew", async () => {
    // A promise that never settles stands for a server that takes the request and stays silent.
    // Any step that awaited it would keep the start from its route.
    const answers = vi.spyOn(globalThis, "fetch").mockReturnValue(new Promise(() => {}));
    store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
    await dbManager.connections.write.executeSql([["UPDATE Migration SET syncTime = NULL"]]);
    // Forgets the call of the test before, so that the count of one below belongs to this start.
    vi.mocked(initialSync)
      .mockClear()
      .mockImplementationOnce(() => new Promise(() => {}) as never);
    // The clock stands still, so nothing can end because its time has run out.
    testClock.takeOver(Date.now());
    await start("/home");
    testClock.release();
    expect(initialSync).toHaveBeenCalledOnce();
    // Shows that the start did ask the server, and so reached its route with the answer still
    // open.
    expect(answers).toHaveBeenCalled();
    answers.mockRestore();
    store.dispatch(updateSyncItem("connectivityStatus", "none"));
  });

  // The app state is still "background" from the top of the file. The runs go from no network to a
  // network, then with the developer's notice, then with an upload that hangs, and at last with
  // the application in front.
  it("sends what waits while nobody looks at it, and tells the system when it has finished", async () => {
    await testBackground.run("offline");
    expect(uploadLogsAsync).not.toHaveBeenCalled();
    store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
    await dbManager.runWriteQuery("DELETE FROM DirtyEvent");
    await testBackground.run("online");
    expect(uploadLogsAsync).toHaveBeenCalledOnce();
    // The run itself was silent: a notice is shown only while the key set in the next line is
    // "true".
    expect(testNotifications.told).toEqual([]);
    await keyValue.set(STORAGE_KEY.NOTIFY_ON_BACKGROUND_EVENT, "true");
    await testBackground.run("told to a developer");
    await keyValue.remove(STORAGE_KEY.NOTIFY_ON_BACKGROUND_EVENT);
    const text = /^Kevra synced up records in the background in \d+\.\d seconds$/;
    expect(testNotifications.told).toEqual([expect.stringMatching(text)]);
    vi.mocked(uploadLogsAsync).mockClear();
    vi.mocked(uploadLogsAsync).mockReturnValueOnce(new Promise(() => {}));
    const time = testClock.takeOver(Date.now());
    const finished = testBackground.run("without an end");
    // The time is moved only after the upload has begun, so it is the hanging upload that the
    // limit has to cut off.
    await vi.waitFor(() => expect(uploadLogsAsync).toHaveBeenCalledOnce());
    // Three minutes on the test clock. The run must report its end by then, although the upload
    // never settles.
    await time.advance(180_000);
    await finished;
    testClock.release();
    testAppState.set("active");
    await testBackground.run("in front");
    // The count was cleared before the hanging run, so one call means that the run in front has
    // added none.
    expect(uploadLogsAsync).toHaveBeenCalledOnce();
    store.dispatch(updateSyncItem("connectivityStatus", "none"));
  });

  it("takes over settings that the server has changed, and reads them when a screen asks", async () => {
    const time = testClock.takeOver(Date.now());
    // Adds this one task without the others of a location. The returned function takes it out
    // again, or it would go on reading settings in later tests.
    const stop = store.addModules([{ id: "test-module", tasks: { serverChanges } }]);
    await dbManager.connections.write.executeSql([
      ["UPDATE CompanyGlobalSettings SET timezone = 'Asia/Tokyo'"],
    ]);
    // Nothing has asked for the settings here: the task has to notice the changed row by itself
    // once time passes.
    await time.advance(2000);
    await vi.waitFor(() => expect(selectSettings(store.getState()).timezone).toBe("Asia/Tokyo"));
    await dbManager.runWriteQuery("UPDATE CompanyGlobalSettings SET timezone = 'Europe/Oslo'");
    // The second change is fetched by request, without moving the clock.
    store.dispatch(loadSettings());
    await vi.waitFor(() => expect(selectSettings(store.getState()).timezone).toBe("Europe/Oslo"));
    stop();
    testClock.release();
  });

  it("goes by the zone of its location or company that the device's clock shows, also once that was set right", async () => {
    const stop = store.addModules([{ id: "test-module", tasks: { serverChanges } }]);
    onTestFinished(() => {
      stop();
      testLocale.set({});
    });
    // A function, since each poll has to read the store anew.
    const zone = () => selectSettings(store.getState()).timezone;
    await dbManager.connections.write.executeSql([
      ["UPDATE CompanyGlobalSettings SET timezone = 'America/Chicago'"],
      ["INSERT INTO Location (id, timezone) VALUES ('here', 'America/Denver')"],
    ]);
    // The company says Chicago and the location says Denver, so each of them must win once, when
    // the device's clock shows it. The zone is changed in the background, so that it is already
    // there when the application comes to the front.
    for (const timeZone of ["America/Chicago", "America/Denver"]) {
      testAppState.set("background");
      testLocale.set({ timeZone });
      testAppState.set("active");
      await vi.waitFor(() => expect(zone()).toBe(timeZone));
    }
  });

  it("goes on when side work fails, and does the rest of it", async () => {
    const uncaught = vi.fn();
    onUncaughtError(uncaught);
    const failure = new Error("no answer");
    // This breaks the step that records database files. The launcher version comes two steps later
    // in doSideWork, so its entry in the log proves that the steps after a failure still ran.
    vi.spyOn(sqlite, "list").mockRejectedValue(failure);
    vi.spyOn(device, "resources").mockRejectedValue(failure);
    const stop = store.addModules(locationModules);
    const time = testClock.takeOver(Date.now());
    await start("/home");
    const failed = () => recentEntries().map(({ signature }) => signature);
    await vi.waitFor(async () => {
      // Each poll moves the clock by another second, since with the clock taken over no delay
      // would end by itself.
      await time.advance(1000);
      // The last step runs although others have failed.
      const all = ["DATABASE_FILES_NOT_RECORDED", "FAILED_TO_UPDATE_TARVO_LAUNCHER_VERSION"];
      expect(failed()).toEqual(expect.arrayContaining([...all, "STORAGE_NOT_MEASURED"]));
    });
    expect(uncaught).not.toHaveBeenCalled();
    // The tasks have dealt with their failures themselves. An entry RESTARTED would mean that one
    // had broken off and was begun again.
    expect(failed()).not.toContain(RESTARTED);
    testClock.release();
    stop();
    vi.restoreAllMocks();
  });

  it("opens the first route also when it has to tell that the company's settings are missing", async () => {
    const uncaught = vi.fn();
    onUncaughtError(uncaught);
    // Bound before the spy is set. Taken afterwards, it would be the mock, which would then call
    // itself without end.
    const read = dbManager.runReadQuery.bind(dbManager);
    const failure = new Error("disk error");
    // Only the query with exactly this text fails; all others reach the database.
    vi.spyOn(dbManager, "runReadQuery").mockImplementation((sql, values) =>
      sql === settingsQuery ? Promise.reject(failure) : read(sql, values),
    );
    // The clock stands still, since the application would exit a minute later.
    testClock.takeOver(Date.now());
    await start("/home");
    // The failure isn't swallowed: it arrives as an uncaught error, once, while the first route is
    // open.
    await vi.waitFor(() => expect(uncaught).toHaveBeenCalledExactlyOnceWith(failure));
    testClock.release();
    vi.restoreAllMocks();
  });

  it("shows nothing of a location that the device's owner has left, until they are back", async () => {
    const personId = newId();
    const owner = dbManager.connections.write.getRepository("Person");
    // In the mode Employee the location belongs to one person, and a row with active 0 means that
    // this person has left.
    owner.create({ id: personId, active: 0 });
    await owner.save({ skipDirtyEvents: true });
    await storePersonalMode(location.locationId, { deviceMode: DeviceMode.Employee, personId });
    await start(SETUP_ROUTES.OWNER_LEFT);
    await dbManager.runWriteQuery("UPDATE Person SET active = 1");
    await start("/home");
    // The mode is stored for the location and outlives the test, so the shared mode is put back
    // for the next starts.
    await storePersonalMode(location.locationId, { deviceMode: DeviceMode.Shared, personId: null });
  });

  it("shows a failure, and the next try succeeds", async () => {
    // Only the next opening fails, so the second start opens the real file and clears the stored
    // error.
    vi.spyOn(dbManager, "useDB").mockRejectedValueOnce(new Error("disk error"));
    await start(SETUP_ROUTES.STARTUP_FAILED);
    expect(selectStartupStep(store.getState())).toBe("STARTUP_FAILED");
    expect(selectStartupError(store.getState())).toMatchObject({ message: "disk error" });
    await start("/home");
    expect(selectStartupError(store.getState())).toBeNull();
  });

  it("says when a newer version of the application left tables that this one does not know", async () => {
    // Adds a migration that this application doesn't know and takes away a table it reads. The
    // file stays like this, so tests that need its rows have to come earlier; the next ones
    // overwrite or delete it.
    await dbManager.connections.write.executeSql([
      ["INSERT INTO Migration (id, name, syncTime) VALUES ('newer', 'migration9999999999999', 1)"],
      ["ALTER TABLE LastSyncedTimes RENAME TO SyncTimes"],
    ]);
    await start(SETUP_ROUTES.STARTUP_FAILED);
    expect(selectStartupError(store.getState())).toBeInstanceOf(NewerDatabaseError);
  });

  // Looks for a part of the English message in tellOfLostChanges, so a change of that wording has
  // to be made here too.
  const isTold = () => selectToasts(store.getState()).some(({ content }) => content.includes("may be lost"));

  it.each([
    ["can't be read", (file: string) => writeFileSync(file, "This was a database")],
    ["is gone", (file: string) => rmSync(file)],
  ])("says until somebody has seen it that entries may be lost with a database that %s", async (_, harm) => {
    // An open connection could go on using the old file and hide the harm.
    await dbManager.closeAllConnections();
    harm(join(dataFolder("databases"), `${location.locationId}.db`));
    await start("/home");
    expect(isTold()).toBe(true);
    // As after a restart.
    store.dispatch(removeAllToasts());
    await start("/home");
    expect(isTold()).toBe(true);
    // This is the action that isClosed waits for: the id matches, the key is removed, and the
    // third start stays silent.
    store.dispatch(removeToast("CHANGES_LOST"));
    await start("/home");
    expect(isTold()).toBe(false);
  });

  it("speaks of no lost entries when a location opens that was connected in the background", async () => {
    // This location has credentials, but no accessTimestamp and no database file yet. Its missing
    // file is no loss, unlike that of the location used before.
    const other = { ...location, locationId: newId() };
    await LocationDataService.setLocationData(other.locationId, other);
    await setCurrentLocation(other.locationId);
    await start("/home");
    expect(isTold()).toBe(false);
  });
});

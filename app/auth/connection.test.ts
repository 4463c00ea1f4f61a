/*
 * Runs the app's device connection against a real server in the same process, from the first code
 * to the removal of a location. Most tests open a store, start the connection task and dispatch
 * what a person would choose, then compare the store, the files, the secure store and the server's
 * own records. A second store over the same device folder stands for the next start of the app, so
 * what it knows must come from storage. The server lives as long as the file's tests, while the
 * folder, the secure storage and the server's faults start afresh for each one. Faults that a test
 * adds make the server refuse, lose or garble its answers.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { type RunningServer, startServer } from "../../server";
import { places } from "../../server/demo/content/places";
import { DEVICE_WAITING_FOR_APPROVAL, INVALID_AUTH_CODE, userGrants } from "../core/constants";
import { toGlobalId } from "../core/globalId";
import { recentEntries } from "../core/logging";
import { REMOTE_CONSOLE_SERVICE, saveRemoteConsoleConfig } from "../core/logging/remoteConsoleConfig";
import { STORAGE_KEY } from "../core/storageKeys";
import { nowInSeconds } from "../core/time";
import { handleDeviceDeleted } from "../credentials/deviceDeleted";
import { LocationDataService } from "../credentials/locationData";
import { SecureStorage } from "../credentials/secureStorage";
import {
  getStoredLocations,
  retrieveStoredLocations,
  setCurrentLocation,
} from "../credentials/storedLocations";
import { getGraphQLTokenExpiration, refreshGraphQLCredentials } from "../credentials/tokens";
import { dbManager, migrateUp } from "../database";
import { DBManager } from "../database/DBManager";
import {
  ESTATES_PATH,
  getEstatePath,
  getFullPath,
  getLocationInfoFilePath,
  MEDIA_PATH,
} from "../database/paths";
import { clock } from "../platform/clock";
import { testClock } from "../platform/clock/index.node";
import { cookies } from "../platform/cookies";
import { setDataFolder } from "../platform/dataFolder.node";
import { testFaults } from "../platform/faults.node";
import { files } from "../platform/files";
import { keyValue } from "../platform/keyValue";
import { secureStore } from "../platform/secureStore";
import { sqlite } from "../platform/sqlite";
import { SETUP_ROUTES } from "../router/setupRoutes";
import { rootReducers } from "../shell/store/rootReducers";
import {
  checkDeviceApproval,
  DeviceMode,
  selectDeviceConfiguration,
  selectDevicePersonId,
  updateItem,
} from "../state/auth/deviceAuth";
import { updatePersonalGraphQLToken, userLoginDone } from "../state/auth/personAuth";
import { ADD_LOCATION, checkLocationUpdates, chooseLocation } from "../state/auth/storedLocations";
import { setStartupError } from "../state/startup";
import { initialSyncDone, updateSyncItem } from "../state/syncInfo";
import { deferred } from "../testing/deferred";
import { openStore, together } from "../testing/store";
import { fetchLocationNames } from "./Locations";
import { nukeApp, resetApp } from "./reset";
import { locationAccessRequest } from "./state/locationAccess";
import { type DeviceConnection, getDeviceConnection } from "./tasks/deviceConnection";
import { authTasks } from "./tasks/rootTask";

/**
 * The port has to be taken before the static imports below are evaluated, and vi.hoisted moves
 * this call ahead of them. That is also why the helper is loaded with a dynamic import: a static
 * one would not be ready yet.
 */
const port = await vi.hoisted(async () => (await import("../testing/serverPort.node")).takeServerPort());

/**
 * Parent of the server's data and of every test's device folder, so that one removal at the end
 * clears them all.
 */
let folder: string;
let server: RunningServer;

// The server is given the app's own clock object, so both sides reckon a token's expiry by the
// same time source.
beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), "kevra-auth-"));
  server = await startServer({ dataDir: join(folder, "server"), port, clock });
});
// The server keeps its data inside the folder, so it has to be closed before the folder is
// removed.
afterAll(async () => {
  await server.close();
  rmSync(folder, { recursive: true });
});
// What a device has stored would make the next test begin with a known location. Faults are
// cleared here too, because a test that fails halfway doesn't reach the call that ends its own.
// The server's registered devices stay from test to test.
beforeEach(async () => {
  await SecureStorage.clearAsync();
  setDataFolder(mkdtempSync(join(folder, "device-")));
  server.faults.clear();
});

/**
 * One start of the app. The promise is wrapped in an object and not awaited, since it stays
 * pending until a location is chosen, and the test needs the store to make that choice.
 */
const begin = () => {
  const store = openStore(rootReducers);
  const connection: Promise<DeviceConnection> = store.runTask(getDeviceConnection).toPromise();
  return { store, connection };
};

/**
 * Goes through a whole connection. It waits for a startup step before it dispatches, so that the
 * task is under way when the choice arrives. The result joins the store with the fields of the
 * connection, so a test can take `authInfo` and `store` from one call.
 */
const connect = async (code: string, mode: DeviceMode = DeviceMode.Shared, userId?: string) => {
  const { store, connection } = begin();
  await vi.waitFor(() => expect(store.state.startup.step).not.toBeNull());
  store.dispatch(selectDeviceConfiguration(mode, code, userId));
  return { store, ...(await connection) };
};

// With the server failing, the second start can get its `authInfo` from storage only. It must
// equal the first one field by field, and `isConnectionNew` turns false. The token has to be valid
// for more than an hour, as one with less left would be due for renewal.
test("a new device is connected with a code, and the next start opens the location without the server", async () => {
  const { authInfo, isConnectionNew, store } = await connect("HARBOR");
  expect(isConnectionNew).toBe(true);
  expect(authInfo).toMatchObject({ locationName: "Harborside Kitchen", companyName: "Alder & Salt" });
  expect(getGraphQLTokenExpiration(authInfo.graphQLToken ?? "")).toBeGreaterThan(nowInSeconds() + 3600);
  expect(store.state.storedLocations.locations).toEqual([authInfo]);

  server.faults.add({ kind: "fail", status: 500 });
  const again = begin();
  expect(await again.connection).toEqual({ authInfo, isConnectionNew: false });
  expect(again.store.state.deviceAuth).toMatchObject({ ...authInfo, deviceMode: "SHARED" });
});

// The same `connection` promise stays pending through the first request, the lost answer and the
// approval. Loading must be false while the device waits, or nobody could ask again.
test("a device that waits for approval asks again, and stays the person's own", async () => {
  const approve = server.faults.add({ kind: "waitForApproval" });
  const { store, connection } = begin();
  await vi.waitFor(() => expect(store.history.location.pathname).toBe(SETUP_ROUTES.INTRODUCTION));
  store.dispatch(selectDeviceConfiguration(DeviceMode.Personal, "HARBOR", "maria"));
  await vi.waitFor(() => expect(store.state.deviceAuth.statusCode).toBe(DEVICE_WAITING_FOR_APPROVAL));
  expect(store.state.startup.loading).toBe(false);

  // A check whose answer is lost shows an error but must not change the status: the device is
  // still waiting, and the next check has to start from there.
  server.faults.add({ kind: "loseAnswer", times: 1 });
  store.dispatch(checkDeviceApproval());
  await vi.waitFor(() => expect(store.state.startup.error).toBeTruthy());
  await vi.waitFor(() => expect(store.state.startup.loading).toBe(false));
  expect(store.state.deviceAuth.statusCode).toBe(DEVICE_WAITING_FOR_APPROVAL);

  approve();
  store.dispatch(checkDeviceApproval());
  await connection;
  expect(selectDevicePersonId(store.state)).toBe("maria");
  // A new store knows nothing of "maria", so this proves that the person's id was stored with the
  // connection.
  const next = begin();
  await next.connection;
  expect(selectDevicePersonId(next.store.state)).toBe("maria");
});

// Neither failure settles `connection`. The task goes back to waiting, so the third choice fulfils
// the very promise that was made before the first one. Success also has to clear the error that
// the lost answer left behind.
test("a wrong code and a dead server each leave the way open", async () => {
  const { store, connection } = begin();
  await vi.waitFor(() => expect(store.history.location.pathname).toBe(SETUP_ROUTES.INTRODUCTION));
  store.dispatch(selectDeviceConfiguration(DeviceMode.Shared, "NOWHERE"));
  await vi.waitFor(() => expect(store.state.deviceAuth.statusCode).toBe(INVALID_AUTH_CODE));
  expect(store.history.location.pathname).toBe(SETUP_ROUTES.QR_CODE_INVALID);

  server.faults.add({ kind: "loseAnswer", times: 1 });
  store.dispatch(selectDeviceConfiguration(DeviceMode.Shared, "HARBOR"));
  await vi.waitFor(() => expect(store.state.startup.error).toMatchObject({ message: "Network Error" }));
  expect(store.state.startup.loading).toBe(false);

  store.dispatch(selectDeviceConfiguration(DeviceMode.Shared, "HARBOR"));
  expect(await connection).toMatchObject({ isConnectionNew: true });
  expect(store.state.startup.error).toBeNull();
});

// The cases cover an answer left to the fault's own default, valid JSON without the expected
// fields, a message in place of data, and JSON that breaks off. Each has to end as an Error in the
// store and not as a connection with undefined fields.
test.each([undefined, "{}", '{"message":"Please sign in"}', '{"statusCode":'])(
  "a server that answers %j connects no device and leads to no location, and the next try works",
  async (text) => {
    const { store, connection } = begin();
    // The connection task handles the code, but the request with an account needs the auth tasks
    // as well.
    store.runTask(together(authTasks));
    await vi.waitFor(() => expect(store.history.location.pathname).toBe(SETUP_ROUTES.INTRODUCTION));
    const end = server.faults.add({ kind: "rubbish", text });
    const { email, password } = server.entrance.accounts.manager;
    for (const attempt of [
      selectDeviceConfiguration(DeviceMode.Shared, "HARBOR"),
      locationAccessRequest(email, password),
    ]) {
      // Without this reset, the error of the first attempt would satisfy the wait below before the
      // second attempt had failed.
      store.dispatch(setStartupError(null));
      store.dispatch(attempt);
      await vi.waitFor(() => expect(store.state.startup.error).toBeInstanceOf(Error));
      await vi.waitFor(() => expect(store.state.startup.loading).toBe(false));
      expect(store.history.location.pathname).toBe(SETUP_ROUTES.INTRODUCTION);
    }
    end();
    store.dispatch(selectDeviceConfiguration(DeviceMode.Shared, "HARBOR"));
    expect(await connection).toMatchObject({ isConnectionNew: true });
  },
);

// ADD_LOCATION is stored where a location's id would be. The first start with it opens the
// introduction, the next one offers the choice between old and new. The old location then comes
// back as a known connection, and its id replaces the marker in storage.
test("whoever wanted a new location can go back to an old one", async () => {
  const { authInfo } = await connect("HARBOR");
  await setCurrentLocation(ADD_LOCATION);
  const adding = begin();
  await vi.waitFor(() => expect(adding.store.history.location.pathname).toBe(SETUP_ROUTES.INTRODUCTION));

  const reloaded = begin();
  await vi.waitFor(() =>
    expect(reloaded.store.history.location.pathname).toBe(SETUP_ROUTES.CHOOSE_OR_ADD_LOCATION),
  );
  reloaded.store.dispatch(chooseLocation(authInfo.locationId));
  expect(await reloaded.connection).toEqual({ authInfo, isConnectionNew: false });
  expect(await LocationDataService.getCurrentLocation()).toBe(authInfo.locationId);
});

test("a device stays its owner's at one location when everybody uses it at another", async () => {
  const { authInfo: harbor } = await connect("HARBOR", DeviceMode.Employee, "priya");
  // As it was stored when a device knew of its last connection only.
  const record = { locationId: harbor.locationId, deviceMode: DeviceMode.Employee, personId: "priya" };
  // This overwrites what the connection has just stored, so the code has to read a single record
  // and still keep it when the second location is added.
  await keyValue.set(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS, JSON.stringify(record));
  await setCurrentLocation(ADD_LOCATION);
  const { authInfo: mill, store } = await connect("MILL");
  expect(store.state.deviceAuth).toMatchObject({ deviceMode: "SHARED", userId: null });

  // The mode belongs to the location and not to the device as a whole: a start at the first gives
  // EMPLOYEE and "priya", a start at the second SHARED and null, whichever was connected last.
  for (const [{ locationId }, deviceMode, userId] of [
    [harbor, "EMPLOYEE", "priya"],
    [mill, "SHARED", null],
  ] as const) {
    await setCurrentLocation(locationId);
    const next = begin();
    await next.connection;
    expect(next.store.state.deviceAuth).toMatchObject({ locationId, deviceMode, userId });
  }
});

test.each([
  [DeviceMode.Employee, "Priya"],
  [DeviceMode.Shared, null],
])(
  "the office sees whose device it is when somebody connects it with their account as %s: %j",
  async (mode, owner) => {
    const { email } = server.entrance.accounts.employee;
    // The account's id is sent in both cases, also for the shared device. Only the mode decides
    // whether the server links the device to the person.
    const { authInfo } = await connect("HARBOR", mode, server.registry.account(email)?.id);
    // The LEFT JOIN keeps the device's row when it has no person. A shared device therefore gives
    // one row with a null name, and an empty result would mean that the device itself is missing.
    const devices = server
      .database(authInfo.locationId)
      .query(
        "SELECT firstName FROM Device LEFT JOIN Person ON Person.id = personId WHERE Device.id = ?",
        authInfo.deviceId,
      );
    expect(devices).toEqual([{ firstName: owner }]);
  },
);

// Storage that can't be read and storage that is empty are different things. While reading fails,
// the start rejects with that very error; only when the record is truly gone does the device show
// that it is deauthenticated. The info file is removed first, so that the secure store is the one
// place left to look.
test("a device that has lost its credentials says so, once it can read where they were", async () => {
  const { authInfo } = await connect("HARBOR");
  await files.remove(getLocationInfoFilePath(authInfo.locationId));
  const locked = new Error("The keychain is locked");
  const unlock = () => void vi.restoreAllMocks();
  // Also restores the spies when an expectation fails before `unlock` is called, as a locked store
  // would spoil the tests that follow.
  onTestFinished(unlock);
  vi.spyOn(secureStore, "get").mockRejectedValue(locked);
  vi.spyOn(secureStore, "getAll").mockRejectedValue(locked);
  await expect(begin().connection).rejects.toBe(locked);
  unlock();

  await SecureStorage.deleteItem(authInfo.locationId);
  const { store } = begin();
  await vi.waitFor(() => expect(store.history.location.pathname).toBe(SETUP_ROUTES.DEAUTHENTICATED));
});

// The first sync loses one answer: a single failure is logged, and no location is added. The
// second sync takes up the stored codes again, connects "MILL" and drops the wrong "NOWHERE", so
// the stored list ends as []. The open location must stay the current one, both in the store and
// in storage.
test("a location whose code waits in storage is connected beside the open one", async () => {
  const { authInfo: harbor, store } = await connect("HARBOR");
  store.runTask(together(authTasks));
  await keyValue.set(STORAGE_KEY.PENDING_AUTH_CODES, JSON.stringify(["NOWHERE", "MILL"]));
  server.faults.add({ kind: "loseAnswer", times: 1 });
  store.dispatch(initialSyncDone());
  const failures = () => recentEntries().filter(({ signature }) => signature === "PENDING_LOCATIONS_ERROR");
  await vi.waitFor(() => expect(failures()).toHaveLength(1));
  expect(store.state.storedLocations.locations).toEqual([harbor]);

  store.dispatch(initialSyncDone());
  await vi.waitFor(() => expect(store.state.storedLocations.locations).toHaveLength(2));
  expect(store.state.deviceAuth.locationId).toBe(harbor.locationId);
  expect(await LocationDataService.getCurrentLocation()).toBe(harbor.locationId);
  expect(await keyValue.get(STORAGE_KEY.PENDING_AUTH_CODES)).toBe("[]");
});

// The name is held twice, in the list of locations and in the open connection, and one update has
// to reach both. It carries a global id, while the stored records use the plain one.
test("a location that was renamed has its new name at once, also where one is", async () => {
  const { authInfo, store } = await connect("HARBOR");
  store.runTask(together(authTasks));
  const id = toGlobalId("Location", authInfo.locationId);
  store.dispatch(checkLocationUpdates([{ id, name: "Pier Kitchen" }]));
  const renamed = { locationName: "Pier Kitchen" };
  await vi.waitFor(() => expect(store.state.storedLocations.locations).toMatchObject([renamed]));
  expect(store.state.deviceAuth).toMatchObject(renamed);
});

test("a damaged info file hides no location, and nothing of it is in the log", async () => {
  const { authInfo: harbor } = await connect("HARBOR");
  await setCurrentLocation(ADD_LOCATION);
  const { authInfo: mill } = await connect("MILL");
  // The JSON breaks off and ends in a NUL character, so it can't be parsed. The record then has to
  // come from the secure store, and the error that gets logged must not quote the file's text,
  // which holds a key.
  await files.write(getLocationInfoFilePath(harbor.locationId), '{"deviceKey":"secret"\0');
  expect(await retrieveStoredLocations()).toEqual(
    expect.arrayContaining([expect.objectContaining(harbor), expect.objectContaining(mill)]),
  );

  // Both copies of this location's record are gone. Only this location is missing then.
  await SecureStorage.deleteItem(harbor.locationId);
  expect(await retrieveStoredLocations()).toEqual([mill]);
  expect(JSON.stringify(recentEntries())).not.toContain("secret");
});

// Removing the info file leaves what a new installation finds: no files, but entries in the secure
// store. The list of locations has to be made from those alone.
test("an application that was removed and installed again offers what the secure store has kept", async () => {
  const { authInfo } = await connect("HARBOR");
  await files.remove(getLocationInfoFilePath(authInfo.locationId));
  expect(await getStoredLocations()).toEqual([{ label: authInfo.locationName, value: authInfo.locationId }]);
});

// A merge reads the record, changes it and writes it back. If the three ran interleaved, each
// would start from the same old record, and the last write would drop the other two changes. Both
// copies are checked, since the info file is written along with the other.
test("merges of one record do not undo each other", async () => {
  const { authInfo } = await connect("HARBOR");
  const { locationId } = authInfo;
  await Promise.all([
    LocationDataService.mergeLocationData(locationId, { accessTimestamp: 7 }),
    LocationDataService.mergeLocationData(locationId, { graphQLToken: "new" }),
    LocationDataService.mergeLocationData(locationId, { locationName: "Pier" }),
  ]);
  const merged = { ...authInfo, accessTimestamp: 7, graphQLToken: "new", locationName: "Pier" };
  expect(await LocationDataService.getLocationData(locationId)).toEqual(merged);
  expect(JSON.parse(await files.readText(getLocationInfoFilePath(locationId)))).toEqual(merged);
});

test("a token is renewed only when it is due and the device is online, and never holds up a known location", async () => {
  const { authInfo, store } = await connect("HARBOR");
  const token = () => store.state.deviceAuth.graphQLToken;
  const expiration = getGraphQLTokenExpiration(authInfo.graphQLToken ?? "") ?? 0;
  // Starts the clock exactly 3600 seconds before the token expires, in milliseconds. With an hour
  // left the token is still kept; one second later, with 3599 seconds left, it is due.
  const time = testClock.takeOver((expiration - 3600) * 1000);
  try {
    await refreshGraphQLCredentials({ useCached: true });
    expect(token()).toBe(authInfo.graphQLToken);

    await time.advance(1000);
    // The token is due by now, so being offline is the one reason left for keeping it.
    store.dispatch(updateSyncItem("connectivityStatus", "none"));
    await refreshGraphQLCredentials({ useCached: true });
    expect(token()).toBe(authInfo.graphQLToken);

    store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
    const line = deferred<void>();
    const { fetch } = globalThis;
    // Holds back the next request until `line` is resolved. The limit can then be measured without
    // the server answering first.
    vi.spyOn(globalThis, "fetch").mockImplementationOnce((...request) =>
      line.promise.then(() => fetch(...request)),
    );
    let isWaiting = true;
    const refreshed = refreshGraphQLCredentials({ useCached: true }).then(() => (isWaiting = false));
    // The caller waits for 3000 ms at most: at 2999 it is still held up, at 3000 it goes on with
    // the old token. The request isn't given up, though. Once the line is free, its answer still
    // replaces the token.
    await time.advance(2999);
    expect(isWaiting).toBe(true);
    await time.advance(1);
    await refreshed;
    expect(token()).toBe(authInfo.graphQLToken);
    line.resolve();
    await vi.waitFor(() => expect(token()).not.toBe(authInfo.graphQLToken));
  } finally {
    // The clock is shared with the tests that follow and with the server, so it must go back to
    // real time even when an expectation fails.
    testClock.release();
  }
});

test("a clock that is wrong by days leaves no expired token with the device", async () => {
  const { authInfo, store } = await connect("HARBOR");
  const issued = clock.now();
  // The clock first stands a day before the time at which the token was issued, then a week after
  // it. In both cases a refresh has to bring a different token, and the device must keep its key
  // and so its connection.
  for (const days of [-1, 7]) {
    testClock.takeOver(issued + days * 86_400_000);
    try {
      const before = store.state.deviceAuth.graphQLToken;
      await refreshGraphQLCredentials({ useCached: true });
      expect(store.state.deviceAuth.graphQLToken, `${days}`).not.toBe(before);
    } finally {
      testClock.release();
    }
  }
  expect(store.state.deviceAuth).toMatchObject({ deviceKey: authInfo.deviceKey });
});

// Each case replaces one token with a worthless one and leaves the other alone. Two queries are
// sent at once, because both meet the expired token together, and the renewal for one must not
// make the other fail.
test.each([
  ["the device's token", updateItem("graphQLToken", "outlived")],
  ["the token of whoever is signed in", updatePersonalGraphQLToken("outlived")],
])("a query is answered although %s has expired", async (_, expire) => {
  const { authInfo, store } = await connect("HARBOR");
  const [person] = server.database().query("SELECT id FROM Person WHERE active = 1 LIMIT 1");
  const id = toGlobalId("Person", String(person?.id));
  store.dispatch(userLoginDone({ id, firstName: "Maria", lastName: "" }));
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  store.dispatch(expire);
  const ask = () => fetchLocationNames([authInfo.locationId ?? ""]);
  const answer = expect.arrayContaining([expect.objectContaining({ name: "Harborside Kitchen" })]);
  await expect(Promise.all([ask(), ask()])).resolves.toEqual([answer, answer]);
  expect(store.state.personAuth.graphQLToken).not.toBe("outlived");
});

test("an account leads to its locations; a wrong password and a dead server each say so", async () => {
  const { email, password } = server.entrance.accounts.manager;
  // No connection task runs in this store, so the path stays "/" until the account's locations
  // lead somewhere.
  const store = openStore(rootReducers);
  store.runTask(together(authTasks));
  store.dispatch(locationAccessRequest(email, "wrong"));
  await vi.waitFor(() => expect(store.state.deviceAuth.statusCode).toBe(INVALID_AUTH_CODE));
  await vi.waitFor(() => expect(store.state.startup.loading).toBe(false));
  expect(store.history.location.pathname).toBe("/");

  const recover = server.faults.add({ kind: "fail", status: 503 });
  store.dispatch(locationAccessRequest(email, password));
  await vi.waitFor(() => expect(store.state.startup.error).toMatchObject({ response: { status: 503 } }));
  recover();

  store.dispatch(locationAccessRequest(email, password));
  await vi.waitFor(() =>
    expect(store.history.location.pathname).toBe(SETUP_ROUTES.CHOOSE_LOCATION_AUTH_CODE),
  );
  // The codes have to match the demo places in number and order. The personal access comes along
  // with them, with a location but without an error.
  const { access, personalAccess } = store.state.locationAccess;
  const codes = access?.flatMap(({ locations }) => locations).map(({ authCode }) => authCode);
  expect(codes).toEqual(places.map(({ code }) => code));
  expect(personalAccess?.error).toBeUndefined();
  expect(personalAccess?.authInfo).toMatchObject({ mode: "PERSONAL", locationId: expect.any(String) });

  // Garbles only the answers about the person's grants. The sign-in itself succeeds, and the
  // failure has to show up in `personalAccess` alone.
  const restore = server.faults.add({ kind: "rubbish", path: `${userGrants}/` });
  store.dispatch(locationAccessRequest(email, password));
  await vi.waitFor(() => expect(store.state.locationAccess.personalAccess?.error).toBeDefined());
  // Whose rights can't be read is not taken for somebody who has none.
  expect(store.state.locationAccess.personalAccess?.authInfo.companyId).toBeUndefined();
  restore();
});

/** A location's database, one that was set aside, and a copy of that for support. */
const databasesOf = (locationId: string) =>
  ["", "backup_1_", "backup_2_backup_1_"].map((beginning) => `${beginning}${locationId}.db`);

// Both locations get the same things: three databases, a photo, a file of unsent rows and a queued
// list. After one removal, whatever is missing or left over can be told by its location's id. The
// wipe then has to take the rest, down to a single key.
test("a removed device loses its location and no other; a wipe leaves nothing but how it was used", async () => {
  const { authInfo: harbor } = await connect("HARBOR");
  await setCurrentLocation(ADD_LOCATION);
  const { authInfo: mill, store } = await connect("MILL", DeviceMode.Personal, "maria");
  const isRemoved = ({ deviceId }: typeof harbor) => server.registry.device(deviceId)?.state === "deleted";
  await keyValue.set(STORAGE_KEY.NAVIGATION, "/lists");
  for (const { locationId } of [harbor, mill]) {
    // Opening a database creates its file. It is closed at once, since the test needs only the
    // files to exist.
    for (const name of databasesOf(locationId)) await (await sqlite.open(name)).close();
    await files.write(getFullPath("photo.jpg", locationId), "photo");
    await files.write(getEstatePath(`${locationId}.db`), "unsent rows");
  }
  const askedFor = [harbor, mill].map(({ locationId }) => ({ jobId: locationId, locationId }));
  await keyValue.set(STORAGE_KEY.AD_HOC_LIST_GENERATION_QUEUE, JSON.stringify(askedFor));

  server.registry.setDeviceState(mill.deviceId, "deleted");
  await store.runTask(handleDeviceDeleted).toPromise();
  expect(store.history.location.pathname).toBe(SETUP_ROUTES.DEVICE_DELETED);
  expect(store.state.storedLocations.locations).toEqual([harbor]);
  expect(await retrieveStoredLocations()).toEqual([harbor]);
  expect(await sqlite.list()).toEqual(databasesOf(harbor.locationId).sort());
  // The name was given as `<id>.db`; `getEstatePath` adds the ".json".
  expect(await files.list(ESTATES_PATH)).toEqual([`${harbor.locationId}.db.json`]);
  const lists = await keyValue.get(STORAGE_KEY.AD_HOC_LIST_GENERATION_QUEUE);
  expect(JSON.parse(lists ?? "")).toEqual([askedFor[0]]);
  expect(await LocationDataService.getCurrentLocation()).toBeNull();

  await saveRemoteConsoleConfig({ host: "http://console", port: 1, token: "secret", connectOnStartup: true });
  const clearCookies = vi.spyOn(cookies, "clear");
  await nukeApp();
  expect(clearCookies).toHaveBeenCalledOnce();
  // The wipe reaches the server, too: nobody but `nukeApp` has asked for this device to be
  // deleted.
  expect(isRemoved(harbor)).toBe(true);
  expect(await secureStore.getAll(REMOTE_CONSOLE_SERVICE)).toEqual([[]]);
  expect(await retrieveStoredLocations()).toEqual([]);
  // An emptied secure store reads as one empty group, [[]], and not as [].
  expect(await SecureStorage.getAllItems()).toEqual([[]]);
  expect(await sqlite.list()).toEqual([]);
  for (const path of [MEDIA_PATH, ESTATES_PATH]) expect(await files.exists(path)).toBe(false);
  expect(await keyValue.allKeys()).toEqual([STORAGE_KEY.PERSONAL_MODE_CREDENTIALS]);
});

test("a removal that is cut short leaves the location or nothing of it", async () => {
  // Each round cuts the removal one step later than the last. The loop ends with the first round
  // that gets through uncut, so every step has been the breaking point once, without the test
  // knowing how many there are.
  for (let at = 1, isCut = true; isCut; at += 1) {
    const { locationId } = (await connect("HARBOR")).authInfo;
    for (const name of databasesOf(locationId)) await (await sqlite.open(name)).close();
    await files.write(getEstatePath(`${locationId}.db`), "unsent rows");
    let left = at;
    // The count isn't reset after the first error, so everything after it fails as well, as on a
    // device that has gone dark. With `at` 3, the first two steps pass and the third and later
    // ones throw.
    testFaults.watch(() => {
      left -= 1;
      if (left <= 0) throw new Error("The battery is empty");
    });
    isCut = await LocationDataService.removeLocationData(locationId).then(
      () => false,
      () => true,
    );
    testFaults.release();
    // A location that is still listed may have lost some of its files, since it can be removed
    // again. One that is no longer listed must leave no database or unsent rows, because nobody
    // could find them any more.
    const isThere = (await getStoredLocations()).length > 0;
    const rest = [...(await sqlite.list()), ...(await files.list(ESTATES_PATH))];
    if (!isThere) expect(rest, `cut at ${at}`).toEqual([]);
    // Finishes what was cut, so that the next round starts without remains. The limit below stops
    // a removal that would fail in every round.
    await LocationDataService.removeLocationData(locationId);
    expect(at).toBeLessThan(50);
  }
});

test("a location that is downloaded again keeps what has not reached the server", async () => {
  const { locationId } = (await connect("HARBOR")).authInfo;
  const photo = getFullPath("photo.jpg", locationId);
  await files.write(photo, "photo");
  await dbManager.useDB(`${locationId}.db`);
  await migrateUp(dbManager.connections.write);
  const notes = dbManager.connections.write.getRepository("Note");
  // Written locally and never synced, so this row exists nowhere but on the device.
  notes.create({ body: "Oven is cold" });
  await notes.save();
  await resetApp("general_settings_reset", false);

  // A manager of its own stands for the restarted app, as it has none of the connections opened
  // above. Its migration has to bring the note over and name its table for a new download. The
  // entry in DirtyEvent matters as much as the row: it marks the note as still to be sent.
  const afterRestart = new DBManager();
  await afterRestart.useDB(`${locationId}.db`);
  const { resyncTables } = await migrateUp(afterRestart.connections.write);
  expect(resyncTables).toContain("Note");
  expect(await afterRestart.runReadQuery("SELECT body FROM Note")).toEqual([{ body: "Oven is cold" }]);
  expect(await afterRestart.runReadQuery("SELECT tableName FROM DirtyEvent")).toEqual([
    { tableName: "Note" },
  ]);
  expect(await files.readText(photo)).toBe("photo");
  await afterRestart.closeAllConnections();
});

/*
 * Runs the live line against a test server: a second device changes rows there, and the tests read
 * what arrives in this device's own database. A new location is started and downloaded before each
 * test, and the tests open the line themselves with `connect`. Changes can also arrive through
 * `syncDown`, so some tests hold back its answer or make it fail, to fix which of the two ways
 * comes first.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { graphQLDeviceAuth } from "../../core/constants";
import { recentEntries } from "../../core/logging";
import { dispatchAction, takeAction } from "../../core/store/bridge";
import { Printer } from "../../database/entities";
import { syncDown as askForSyncDown, updateSyncItems } from "../../state/syncInfo";
import { connectDevice, post } from "../../testing/connectDevice.node";
import { startLocation, type RunningLocation } from "../../testing/runningLocation.node";
import { readLastSync } from "../engine/lastSync";
import { syncDown } from "../tasks/syncDownTask";
import { SyncManager } from "./SyncManager";

const ID = "a".repeat(32);
const MISSED = "b".repeat(32);
const DOWN = "/api/syncDown";

let location: RunningLocation;

/**
 * Logs in with the device's key and takes the token from the answer's header, unless `token` is
 * given. While the line is open, this returns the existing connection.
 */
const connect = async (token?: string) => {
  const { server, locationId, connection } = location;
  const login = await post(server.address, graphQLDeviceAuth, { password: connection.credentials.deviceKey });
  return SyncManager.establishConnection({
    locationId,
    companyId: String(connection.approved.companyId),
    token: token ?? String(login.headers.get("kevra_auth_token")),
    domain: server.address,
  });
};
const printer = () => location.write.getRepository("Printer").findOne({ where: { id: ID } });
const isShown = () => location.state.syncInfo.liveSyncConnected;

beforeEach(async () => {
  location = await startLocation();
  await location.download();
});
afterEach(async () => {
  await SyncManager.closeConnection(location.locationId);
  await location.stop();
});

test("what another device changes is here at once, and never replaces something newer", async () => {
  await connect();
  expect(isShown()).toBe(true);
  const other = await connectDevice(location.server.address);
  await other.syncUp("Printer", { id: ID, name: "Bar" });
  await vi.waitFor(async () => expect(await printer()).toMatchObject({ name: "Bar", active: 1 }));
  const liveTime = (await printer())?.syncedTime ?? 0;

  // This row was delayed, and a sync has brought its next version meanwhile.
  await SyncManager.closeConnection(location.locationId);
  await vi.waitFor(() => expect(isShown()).toBe(false));
  await other.syncUp("Printer", { id: ID, syncedTime: liveTime, name: "Terrace" });
  await location.run(syncDown);
  const { commitLiveUpdates } = await import("../engine/commit");
  // The row as it first came, with the name Bar and the old `liveTime`. It must change neither the
  // name nor the time that the sync has given.
  const late = { table: "Printer", keys: ["id", "name", "syncedTime"], rows: [[ID, "Bar", liveTime]] };
  await commitLiveUpdates(location.write, late, 0);
  expect(await printer()).toMatchObject({ name: "Terrace", syncedTime: await readLastSync(location.write) });
});

test("a download that was overtaken on its way leaves the newer row", async () => {
  await connect();
  const other = await connectDevice(location.server.address);
  await other.syncUp("Printer", { id: ID, name: "Bar" });
  // Runs while the answer is held back. Bar has to be here first, because the next change carries
  // its `syncedTime`. Terrace has to be here before the answer goes on, or the older answer
  // wouldn't be the last to arrive.
  location.requests.beforeAnswer(DOWN, async () => {
    await vi.waitFor(async () => expect(await printer()).toMatchObject({ name: "Bar" }));
    await other.syncUp("Printer", { id: ID, syncedTime: (await printer())?.syncedTime, name: "Terrace" });
    await vi.waitFor(async () => expect(await printer()).toMatchObject({ name: "Terrace" }));
  });
  await location.run(syncDown);
  expect(await printer()).toMatchObject({ name: "Terrace" });
});

/**
 * `ID` is the key in several tables, so one parameter finds all their rows; the constants only
 * tell that a row is there. SQLite sorts capitals before small letters, hence Night, Opening,
 * choice, probe.
 */
const READ_LISTS = `SELECT instanceTitle AS text FROM ListInstance WHERE id IN (?1, ?2)
  UNION ALL SELECT 'choice' FROM ItemResultValue WHERE id = ?1
  UNION ALL SELECT 'probe' FROM ItemResultHasPeripheral WHERE itemResultId = ?1 ORDER BY text`;

test("lists wait for what a new line has missed, also when the first download fails; all else is here at once", async () => {
  const other = await connectDevice(location.server.address);
  const lists = async () => (await location.write.runQuery(READ_LISTS, [ID, MISSED])).map(({ text }) => text);
  // This answer is older than the line.
  location.requests.beforeAnswer(DOWN, async () => {
    await other.syncUp("ListInstance", { id: MISSED, instanceTitle: "Opening" });
    // From here on, list rows are held until a download that begins later succeeds. The one under
    // way doesn't count, since its answer lacks Opening.
    await connect();
    await other.syncUp("ListInstance", { id: ID, instanceTitle: "Closing" });
    // Without the answer to which they belong, they would stand beside an earlier one.
    await other.syncUp("ItemResultValue", { id: ID, itemResultId: ID, resultId: ID });
    await other.syncUp("ItemResultHasPeripheral", { itemResultId: ID, active: 1 });
  });
  await location.run(syncDown);
  location.server.faults.add({ kind: "fail", status: 503, path: DOWN, times: 1 });
  await location.run(syncDown);
  await other.syncUp("Printer", { id: ID, name: "Bar" });
  // Rows are written in the order of their release, so once this later Printer is here, list rows
  // let go earlier would be here too. The empty result shows that they are still held.
  await vi.waitFor(async () => expect(await printer()).toMatchObject({ name: "Bar" }));
  expect(await lists()).toEqual([]);

  // Night replaces Closing after this answer was made, so it can only come over the line. Opening
  // was sent before the line was there, so only the download brings it.
  location.requests.beforeAnswer(DOWN, () =>
    other.syncUp("ListInstance", { id: ID, instanceTitle: "Night" }),
  );
  await location.run(syncDown);
  await vi.waitFor(async () => expect(await lists()).toEqual(["Night", "Opening", "choice", "probe"]));
});

test("single rows go up at once; without a line nothing fails", async () => {
  const connection = await connect();
  const row = Printer.create({ id: ID, lastKnownStatus: "PAPER_OUT" });
  connection.trySyncUp({ table: "Printer", row });
  await vi.waitFor(() =>
    expect(location.server.database().query("SELECT lastKnownStatus FROM Printer WHERE id = ?", ID)).toEqual([
      { lastKnownStatus: "PAPER_OUT" },
    ]),
  );
  connection.disconnect();
  connection.trySyncUp({ table: "Printer", row });
  expect(recentEntries().at(-1)).toMatchObject({ signature: "LIVE_SYNC_UP_ERROR" });
});

test("there is one line for a location, and it comes back by itself, with what it has missed", async () => {
  // The answer to a sync that is still on its way may be older than the line.
  await dispatchAction(updateSyncItems({ syncingDown: true }));
  // Waits from before the connection is made, because `connect` asks for the download before it
  // resolves.
  const askedFirst = takeAction(askForSyncDown);
  const connection = await connect();
  await askedFirst;
  expect(await connect()).toBe(connection);
  const asked = takeAction(askForSyncDown);
  // Closes only the transport under the socket, so the same connection object comes back by itself
  // and asks for a download again.
  connection.forceReconnect();
  await vi.waitFor(() => expect(isShown()).toBe(false));
  await vi.waitFor(() => expect(isShown()).toBe(true));
  await asked;

  // As when the device has another network: a new line takes the place of one that is no longer there.
  const askedAgain = takeAction(askForSyncDown);
  connection.disconnect();
  await connect();
  await askedAgain;
  await SyncManager.closeConnection(location.locationId);
  expect(SyncManager.checkHasConnection(location.locationId)).toBe(false);

  // A refused token ends the attempt without an exception: the connection is returned and stays in
  // the map, though it isn't connected.
  expect((await connect("wrong")).checkIsConnected()).toBe(false);
  expect(SyncManager.checkHasConnection(location.locationId)).toBe(true);
});

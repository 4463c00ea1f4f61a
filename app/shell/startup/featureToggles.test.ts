/*
 * Runs the loading of feature toggles against a real store and a local database, with the network
 * connection replaced. The first test follows tasks that wait for the toggles; the second changes
 * rows between loads and checks what each load does to the live connection and the database
 * settings.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { connectStore } from "../../core/store/bridge";
import { createDynamicStore, type DynamicStore } from "../../core/store/dynamicStore";
import { dbManager } from "../../database";
import { deviceAuthReducer, deviceAuthResponse } from "../../state/auth/deviceAuth";
import {
  type FeatureToggles,
  featureTogglesReducer,
  selectFeatureToggles,
  waitForFeatureToggles,
} from "../../state/featureToggles";
import { reset } from "../../state/startup";
import { liveConnections } from "../../sync/live/connections";
import { SyncConnection } from "../../sync/live/SyncConnection";
import { insert, leaveLocation, openLocation } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { hydrateFeatureToggles } from "./featureToggles";

let store: DynamicStore;
const toggles = (): FeatureToggles => selectFeatureToggles(store.getState());

beforeEach(async () => {
  await openLocation();
  const reducers = { deviceAuth: deviceAuthReducer, featureToggles: featureTogglesReducer };
  store = createDynamicStore({ reducers, middleware: [], onUncaughtError: () => {} });
  // The code under test reaches the store through the bridge, so the bridge has to point to this
  // one.
  connectStore({ ...store, onAction: () => () => {} });
  // Without a location id, live sync returns early and the second test would see no connection.
  store.dispatch(deviceAuthResponse({ locationId: idOf("loc") }));
});
afterEach(async () => {
  // The map outlives a test, and a connection left in it would count as open in the next one.
  liveConnections.clear();
  vi.restoreAllMocks();
  await leaveLocation();
});

test("whoever waits for the toggles goes on when there are none, and waits again after a reset", async () => {
  const wait = () => store.runTask(waitForFeatureToggles);
  const first = wait();
  expect(first.isRunning()).toBe(true);
  // The table is empty here. Storing an empty set still counts as loaded, which releases the
  // waiting task.
  await hydrateFeatureToggles({ skipLiveSync: true });
  expect([first.isRunning(), wait().isRunning()]).toEqual([false, false]);
  store.dispatch(reset());
  expect(wait().isRunning()).toBe(true);
});

test("what a developer set on the device wins; each load sets connections and live sync anew", async () => {
  // The connection counts as made without a server.
  const connect = vi.spyOn(SyncConnection.prototype, "connect").mockResolvedValue(true);
  const quick = vi.spyOn(dbManager, "enableQuickConnection");
  const kill = "MOBILE_DISABLE_LIVE_SYNC";
  // The first toggle is on for the location but off on this device, so live sync stays allowed.
  await insert("FeatureToggle", [
    { uniqueId: kill, activated: 1, localActivated: 0 },
    { uniqueId: "WORK_ORDERS", activated: 1 },
    { uniqueId: "MOBILE_USE_DEFAULT_DB_CONNECTION", activated: 1 },
  ]);
  await hydrateFeatureToggles();
  expect(toggles()).toMatchObject({ [kill]: 0, WORK_ORDERS: 1 });
  // `enableQuickConnection` gets false because the toggle for the default connection is on.
  expect([connect.mock.calls.length, liveConnections.size, quick.mock.lastCall]).toEqual([1, 1, [false]]);
  await hydrateFeatureToggles();
  // The connection is still open from the first load, so the second leaves it alone.
  expect(connect).toHaveBeenCalledOnce();
  const set = (sql: string) => dbManager.connections.write.executeSql([[sql]]);
  // With the local value gone, the location's 1 counts again, and the next load closes the
  // connection.
  await set(`UPDATE FeatureToggle SET localActivated = NULL WHERE uniqueId = '${kill}'`);
  await hydrateFeatureToggles();
  expect(liveConnections.size).toBe(0);
  // The override cancels the toggle, although that is still 1, and the connection opens again.
  await insert("FeatureToggle", [{ uniqueId: `${kill}_OVERRIDE`, activated: 1 }]);
  await hydrateFeatureToggles();
  expect(liveConnections.size).toBe(1);
});

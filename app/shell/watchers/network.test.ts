/*
 * Drives `networkWatcher` through a real store and checks that a sync is requested when the device
 * goes from offline to online, not when it goes offline.
 */
import type { Middleware } from "redux";
import { expect, test, vi } from "vitest";
import { createDynamicStore } from "../../core/store/dynamicStore";
import { testNetwork } from "../../platform/network/index.node";
import { selectIsDeviceOnline, syncDown } from "../../state/syncInfo";
import { rootReducers } from "../store/rootReducers";
import { networkWatcher } from "./network";

test("asks for what it missed when the network comes back, and only then", async () => {
  const requests = vi.fn();
  const record: Middleware = () => (next) => (action) => {
    if (syncDown.match(action)) requests();
    return next(action);
  };
  const store = createDynamicStore({
    reducers: rootReducers,
    middleware: [record],
    onUncaughtError: () => {},
  });
  // With no answer from the server, `none` really ends as offline. `wifi` isn't uncertain, so the
  // watcher believes it without asking, although fetch still fails.
  vi.stubGlobal("fetch", vi.fn().mockRejectedValue(new TypeError("Failed to fetch")));
  store.runTask(networkWatcher);

  testNetwork.set("cellular");
  testNetwork.set("none");
  await vi.waitFor(() => expect(selectIsDeviceOnline(store.getState())).toBe(false));
  expect(requests).not.toHaveBeenCalled();
  testNetwork.set("wifi");
  await vi.waitFor(() => expect(requests).toHaveBeenCalledOnce());
});

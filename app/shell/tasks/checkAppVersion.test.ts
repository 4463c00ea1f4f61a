import { afterEach, beforeEach, expect, test } from "vitest";
import { STORAGE_KEY } from "../../core/storageKeys";
import { createDynamicStore } from "../../core/store/dynamicStore";
import { selectToasts } from "../../core/toaster";
import { testClock } from "../../platform/clock/index.node";
import { testDevice } from "../../platform/device/index.node";
import { keyValue } from "../../platform/keyValue";
import { testNetwork } from "../../platform/network/index.node";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import { rootReducers } from "../store/rootReducers";
import { checkAppVersion } from "./checkAppVersion";

beforeEach(async () => {
  testNetwork.set("none");
  await keyValue.set(STORAGE_KEY.LATEST_APP_VERSION, "4.18.0");
});
afterEach(() => testClock.release());

test.each([
  { platform: "ios", notifications: true, toasts: ["NEW_VERSION_TOAST"] },
  { platform: "ios", notifications: false, toasts: [] },
  { platform: "web", notifications: true, toasts: [] },
] as const)("an old version on $platform, with notifications $notifications: $toasts", async (device) => {
  testDevice.set({ platform: device.platform, version: "4.12.0" });
  const store = createDynamicStore({ reducers: rootReducers, middleware: [], onUncaughtError: () => {} });
  store.dispatch(updatePreferenceIn(["general", "showInAppNotifications"], device.notifications));
  const time = testClock.takeOver(0);
  const task = store.runTask(checkAppVersion);
  await time.advance(10_000);
  testClock.release();
  await task.toPromise();
  expect(selectToasts(store.getState()).map(({ toastId }) => toastId)).toEqual(device.toasts);
});

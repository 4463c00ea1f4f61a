import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { recentEntries } from "../core/logging";
import { createDynamicStore, type DynamicStore } from "../core/store/dynamicStore";
import { toasterReducer, selectToasts } from "../core/toaster";
import { testCameras } from "../platform/cameras/index.node";
import { device } from "../platform/device";
import { testDevice } from "../platform/device/index.node";
import { testLocale } from "../platform/locale/index.node";
import { testPermissions } from "../platform/permissions/index.node";
import { testSystemInfo } from "../platform/systemInfo/index.node";
import { setSettings } from "../state/settings/companySettings";
import {
  checkAvailableCameras,
  deviceSettingsReducer,
  updatePreferenceIn,
} from "../state/settings/deviceSettings";
import { selectDevicePreferences } from "../state/settings/selectors";
import { initialSyncDone, syncInfoReducer } from "../state/syncInfo";
import { requestRefreshMemoryUsage, selectSystemMemoryUsage, systemReducer } from "../state/system";
import { together } from "../testing/store";
import {
  blockUntilPermissionsGranted,
  getSystemMajorVersion,
  REQUIRED_PERMISSIONS,
  requestPermissionAndroid,
} from "./tasks/permissions";
import { resourcesRoot } from "./tasks/resources";
import { deviceTasks } from "./tasks/rootTask";
import { isNotInstalledFromAppStore } from "./versions/installation";

let store: DynamicStore;
const state = () => store.getState();
const reducers = {
  deviceSettings: deviceSettingsReducer,
  syncInfo: syncInfoReducer,
  system: systemReducer,
  toaster: toasterReducer,
};

beforeEach(() => {
  store = createDynamicStore({
    reducers,
    middleware: [],
    onUncaughtError: (error) => expect.fail(String(error)),
  });
  store.runTask(together(deviceTasks));
});
afterEach(() => {
  vi.restoreAllMocks();
  testDevice.set({});
  testLocale.set({});
});

const settle = () => new Promise((resolve) => setImmediate(resolve));
const GRANTED = {
  "android.permission.ACCESS_FINE_LOCATION": "granted",
  "android.permission.BLUETOOTH_CONNECT": "granted",
  "android.permission.BLUETOOTH_SCAN": "granted",
} as const;

test("printers wait until people have granted everything, also when they do so later", async () => {
  testDevice.set({ platform: "android", systemVersion: "12.1" });
  testPermissions.set({ ...GRANTED, "android.permission.BLUETOOTH_SCAN": "denied" });
  const waiting = store.runTask(() => blockUntilPermissionsGranted(REQUIRED_PERMISSIONS));
  await settle();
  expect([waiting.isRunning(), testPermissions.requested]).toEqual([true, Object.keys(GRANTED)]);
  testPermissions.set(GRANTED);
  store.dispatch(requestPermissionAndroid("BLUETOOTH_SCAN"));
  await settle();
  expect(waiting.isRunning()).toBe(false);
  // The permission to write files is only asked for when the location's data are there.
  store.dispatch(initialSyncDone());
  await settle();
  expect(testPermissions.requested.at(-1)).toBe("android.permission.WRITE_EXTERNAL_STORAGE");
});

test.each([
  ["an iPad", { platform: "ios", systemVersion: "26" } as const, []],
  [
    "Android 11",
    { platform: "android", systemVersion: "11" } as const,
    ["android.permission.ACCESS_FINE_LOCATION", "android.permission.WRITE_EXTERNAL_STORAGE"],
  ],
  ["Android 13", { platform: "android", systemVersion: "13" } as const, Object.keys(GRANTED)],
])("%s asks only for what it knows", async (_name, info, asked) => {
  testDevice.set(info);
  testPermissions.set(GRANTED);
  const waiting = store.runTask(() => blockUntilPermissionsGranted(REQUIRED_PERMISSIONS));
  await settle();
  store.dispatch(initialSyncDone());
  await settle();
  expect([waiting.isRunning(), testPermissions.requested]).toEqual([false, asked]);
});

test("versions and installers are read with care", async () => {
  expect(["12", "8.1.0", "", "unknown"].map(getSystemMajorVersion)).toEqual([12, 8, 1, 1]);
  testDevice.set({ platform: "android" });
  const answers = [];
  for (const installer of [
    null,
    "com.google.android.packageinstaller",
    "com.kevra.launcher",
    "com.android.vending",
    "com.kevra",
  ]) {
    testSystemInfo.setInstaller(installer);
    answers.push(await isNotInstalledFromAppStore());
  }
  expect(answers).toEqual([true, true, true, false, false]);
});

test("a tablet in another time zone than its company says so, by the clock and not by the name", async () => {
  testLocale.set({ timeZone: "Europe/Paris" });
  store.dispatch(setSettings({ timezone: "Europe/Berlin" }));
  await settle();
  expect(selectToasts(state())).toEqual([]);
  store.runTask(together(deviceTasks));
  store.dispatch(setSettings({ timezone: "America/Denver" }));
  await settle();
  expect(selectToasts(state())).toMatchObject([{ toastId: "TIMEZONE_DIFFERENCE" }]);
});

test("without a camera nobody is asked for a picture", async () => {
  store.dispatch(updatePreferenceIn(["advanced", "clockPicturesOn"], true));
  testCameras.set(["rear"]);
  store.dispatch(checkAvailableCameras());
  await settle();
  expect(state().system.hardwareCapabilities).toEqual({ frontCamera: false, rearCamera: true });
  expect(selectDevicePreferences(state()).advanced.clockPicturesOn).toBe(true);
  testCameras.set([]);
  store.dispatch(checkAvailableCameras());
  await settle();
  expect(selectDevicePreferences(state()).advanced.clockPicturesOn).toBe(false);
});

test("memory is measured once for several wishes; a failure keeps the last figures", async () => {
  const figures = { maxMemory: 5, freeStorage: null, totalStorage: null };
  const resources = vi.spyOn(device, "resources");
  resources.mockResolvedValue({ ...figures, usedMemory: 1024 ** 3, totalMemory: 4 * 1024 ** 3 });
  store.runTask(resourcesRoot);
  store.dispatch(requestRefreshMemoryUsage());
  store.dispatch(requestRefreshMemoryUsage());
  await settle();
  resources.mockRejectedValue(new Error("no figures"));
  store.dispatch(requestRefreshMemoryUsage());
  await settle();
  const usage = selectSystemMemoryUsage(state());
  expect(usage).toMatchObject({ max: 5, used: 1024, total: 4096, available: 3072 });
  expect(usage?.history).toHaveLength(1);
});

test("what the system tells is in the log", async () => {
  await settle();
  testSystemInfo.tell({ type: "MEMORY" });
  testSystemInfo.tell(null);
  await settle();
  expect(recentEntries().at(-1)).toMatchObject({ signature: "LOW_MEMORY", fields: {} });
});

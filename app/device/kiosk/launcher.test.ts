import { afterEach, expect, test } from "vitest";
import { recentEntries } from "../../core/logging";
import { testDevice } from "../../platform/device/index.node";
import { testKiosk } from "../../platform/kiosk/index.node";
import { testSystemInfo } from "../../platform/systemInfo/index.node";
import { canLauncherAskForKevraUpdate, launcherNeedsKevraUpdate } from "./launcher";
import { startLauncherUpdate } from "./launcherUpdate";
import { getTarvoLauncherVersionAsync } from "./launcherVersion";

afterEach(() => {
  testKiosk.set(false);
  testSystemInfo.setInstaller(null);
  testDevice.set({});
});

test.each([
  // version, may ask, needs help
  ["3.2", true, false],
  ["3.1.9", false, false],
  ["3.0.0", false, false],
  ["v2.9-rc", false, true],
  ["0.0.0", false, false],
  ["unknown", false, false],
])("launcher %s", async (launcher, mayAsk, needsHelp) => {
  testKiosk.set(true, { launcher });
  expect([await canLauncherAskForKevraUpdate(), await launcherNeedsKevraUpdate()]).toEqual([
    mayAsk,
    needsHelp,
  ]);
});

test("without a launcher every answer is no", async () => {
  expect([await canLauncherAskForKevraUpdate("4.0.0"), await getTarvoLauncherVersionAsync()]).toEqual([
    false,
    null,
  ]);
});

test("an old launcher is downloaded once with permission, again when forced, never from a store", async () => {
  testDevice.set({ platform: "android" });
  testKiosk.set(true, { launcher: "2.0.0" });
  await startLauncherUpdate(true);
  expect(testKiosk.takeDownloads()).toBe(0);
  testKiosk.set(true, { launcher: "2.0.0", canInstallApps: true });
  await startLauncherUpdate(false);
  await startLauncherUpdate(false);
  expect(testKiosk.takeDownloads()).toBe(1);
  await startLauncherUpdate(true);
  expect(testKiosk.takeDownloads()).toBe(1);
  expect(recentEntries().at(-1)).toMatchObject({
    signature: "TARVO_LAUNCHER_UPDATE",
    fields: { details: { stepCompleted: "launcherDownloadStarted" } },
  });
  testSystemInfo.setInstaller("com.android.vending");
  await startLauncherUpdate(true);
  expect(testKiosk.takeDownloads()).toBe(0);
});

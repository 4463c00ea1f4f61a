import { afterEach, expect, test, vi } from "vitest";
import { STORAGE_KEY } from "../../core/storageKeys";
import { testDevice } from "../../platform/device/index.node";
import { keyValue } from "../../platform/keyValue";
import { testKiosk } from "../../platform/kiosk/index.node";
import { testNetwork } from "../../platform/network/index.node";
import { testSystemInfo } from "../../platform/systemInfo/index.node";
import { updates } from "../../platform/updates";
import { findUpdate } from "./findUpdate";

afterEach(() => {
  vi.restoreAllMocks();
  testDevice.set({});
  testKiosk.set(false);
  testSystemInfo.setInstaller(null);
});

const STORE = "com.android.vending";

test.each([
  // platform, installer, launcher, latest, road
  ["android", STORE, null, "4.12.50", "store"],
  ["ios", null, null, "4.12.50", "store"],
  ["android", null, "3.2.0", "4.12.50", "launcher"],
  ["android", null, "3.1.0", "4.12.50", null],
  ["android", null, null, "4.12.50", null],
  ["android", STORE, null, "4.12.0", "overTheAir"],
  ["web", null, null, "4.12.50", "overTheAir"],
] as const)(
  "%s from %s with the launcher %s, where %s is out: %s",
  async (platform, installer, launcher, latest, road) => {
    testNetwork.set("none");
    await keyValue.set(STORAGE_KEY.LATEST_APP_VERSION, latest);
    testDevice.set({ platform, version: "4.12.0" });
    testSystemInfo.setInstaller(installer);
    if (launcher) testKiosk.set(true, { launcher });
    vi.spyOn(updates, "check").mockResolvedValue(true);
    expect(await findUpdate()).toBe(road);
  },
);

import { afterEach, expect, it, vi } from "vitest";
import { STORAGE_KEY } from "../../core/storageKeys";
import { plainClient } from "../../http";
import { device } from "../../platform/device";
import { keyValue } from "../../platform/keyValue";
import { testNetwork } from "../../platform/network/index.node";
import { getAppVersionData } from "./appVersionData";

afterEach(() => vi.restoreAllMocks());

it.each([
  ["4.12.0", "4.12.0", true, true],
  ["4.12.50", "4.12.0", false, true],
  ["4.12.101", "4.12.0", false, false],
  ["4.13.0", "4.12.7", true, true],
  ["4.18.0", "4.12.0", false, false],
  ["5.0.0", "4.12.0", false, true],
  ["4.11.0", "4.12.0", true, true],
  ["9.0.0", "4.12.3-dev", true, true],
])(
  "of %s the device has %s: latest %s, recent %s",
  async (latest, version, isLatestVersion, isRecentVersion) => {
    testNetwork.set("none");
    await keyValue.set(STORAGE_KEY.LATEST_APP_VERSION, latest);
    vi.spyOn(device, "info", "get").mockReturnValue({ ...device.info, version });
    expect(await getAppVersionData()).toMatchObject({ isLatestVersion, isRecentVersion });
  },
);

it("keeps to what it knows where the host names no whole version", async () => {
  testNetwork.set("wifi");
  await keyValue.set(STORAGE_KEY.LATEST_APP_VERSION, "4.12.0");
  const headers = { "x-amz-meta-kevraversion": "5.0" };
  const request = vi.spyOn(plainClient, "request");
  request.mockResolvedValue({ data: null, status: 200, statusText: "", headers });
  expect(await getAppVersionData()).toMatchObject({ latestVersion: "4.12.0" });
  expect(request).toHaveBeenCalledOnce();
});

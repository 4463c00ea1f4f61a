import type {} from "@vitest/browser-playwright";
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { position } from ".";

async function answer(setting: "granted" | "denied" | "prompt"): Promise<void> {
  const { targetInfo } = await cdp().send("Target.getTargetInfo");
  const { browserContextId } = targetInfo;
  const permission = { name: "geolocation" };
  await cdp().send("Browser.setPermission", { permission, setting, browserContextId });
}

const place = { latitude: 52.52, longitude: 13.405, accuracy: 10 };
beforeEach(() => cdp().send("Emulation.setGeolocationOverride", place));
afterEach(async () => {
  vi.restoreAllMocks();
  await answer("prompt");
  await cdp().send("Emulation.clearGeolocationOverride");
});

test("whoever first refuses to say where they are and allows it later is found, each time", async () => {
  const found = vi.fn();
  onTestFinished(position.watch(found));
  for (const _time of ["first", "second"]) {
    await answer("denied");
    await new Promise<unknown>((resolve) => navigator.geolocation.getCurrentPosition(() => {}, resolve));
    found.mockClear();
    await answer("granted");
    await expect.poll(() => found.mock.calls).toContainEqual([place]);
  }
});

test("also a browser that doesn't tell what is allowed finds people", async () => {
  vi.spyOn(navigator.permissions, "query").mockRejectedValue(new TypeError("Not supported"));
  await answer("granted");
  const found = vi.fn();
  onTestFinished(position.watch(found));
  await expect.poll(() => found.mock.calls).toContainEqual([place]);
});

import type {} from "@vitest/browser-playwright";
import { expect, onTestFinished, test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { position } from ".";

async function answer(setting: "granted" | "denied" | "prompt"): Promise<void> {
  const { targetInfo } = await cdp().send("Target.getTargetInfo");
  const { browserContextId } = targetInfo;
  const permission = { name: "geolocation" };
  await cdp().send("Browser.setPermission", { permission, setting, browserContextId });
}

test("whoever first refuses to say where they are and allows it later is found, each time", async () => {
  const place = { latitude: 52.52, longitude: 13.405, accuracy: 10 };
  await cdp().send("Emulation.setGeolocationOverride", place);
  const found = vi.fn();
  onTestFinished(position.watch(found));
  onTestFinished(async () => {
    await answer("prompt");
    await cdp().send("Emulation.clearGeolocationOverride");
  });
  for (const _time of ["first", "second"]) {
    await answer("denied");
    await new Promise<unknown>((resolve) => navigator.geolocation.getCurrentPosition(() => {}, resolve));
    found.mockClear();
    await answer("granted");
    await expect.poll(() => found.mock.calls).toContainEqual([place]);
  }
});

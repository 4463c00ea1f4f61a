import { expect, test, vi } from "vitest";
import { updates } from ".";
import { stopClock } from "../../testing/clock";
import { restart } from "../restart";

test("a new version that missed its call hears it again, and leaves whoever has begun to work alone until they want it", async () => {
  const time = stopClock();
  const load = vi.spyOn(restart, "restart").mockReturnValue();
  const waiting = { postMessage: vi.fn() };
  const registration = { waiting } as unknown as ServiceWorkerRegistration;
  const find = vi.spyOn(navigator.serviceWorker, "getRegistration").mockResolvedValue(registration);
  let isFree = true;
  await updates.finishUpdate(() => isFree);
  await updates.finishUpdate(() => isFree);
  await time.advance(2000);
  expect(waiting.postMessage).toHaveBeenCalledTimes(4);
  isFree = false;
  navigator.serviceWorker.dispatchEvent(new Event("controllerchange"));
  await time.advance(60_000);
  expect(load).not.toHaveBeenCalled();
  isFree = true;
  await time.advance(60_000);
  expect(load).toHaveBeenCalledOnce();
  expect(waiting.postMessage).toHaveBeenCalledTimes(4);
  isFree = false;
  find.mockResolvedValue({ active: {}, update: vi.fn() } as unknown as ServiceWorkerRegistration);
  expect(await updates.install()).toBe("done");
  expect(load).toHaveBeenCalledTimes(2);
});

test("half a script that the browser has kept of a new version doesn't hold that back", async () => {
  const version = { state: "installed", addEventListener: vi.fn() };
  const update = vi.fn().mockRejectedValueOnce(new TypeError("ServiceWorker script evaluation failed"));
  const registration = { active: {}, waiting: version, update } as unknown as ServiceWorkerRegistration;
  vi.spyOn(navigator.serviceWorker, "getRegistration").mockResolvedValue(registration);
  const ask = vi.spyOn(window, "fetch").mockResolvedValue(new Response());
  expect(await updates.check()).toBe(true);
  expect(ask).toHaveBeenCalledWith("/sw.js", { cache: "reload" });
  expect(update).toHaveBeenCalledTimes(2);
});

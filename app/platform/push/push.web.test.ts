import { beforeEach, expect, it, vi } from "vitest";
import { push } from ".";
import { driveClock } from "../../testing/clock";

const time = driveClock();
const told = vi.fn();
const permissions = { alert: true, badge: true, sound: true };

/** What the browser has for this page, and how it answers who wants more. */
const pushManager = { subscribe: vi.fn(), getSubscription: vi.fn(async () => null as object | null) };
const subscription = { endpoint: "https://push.example/1", keys: { auth: "a" } };

push.configure({
  serverKey: "key",
  onRegister: ({ token }) => told("registered", JSON.parse(token)),
  onNotification: ({ data }) => told("opened", data),
  onAction: () => told("action"),
  onRegistrationError: (error) => told("failed", (error as Error).message),
});
beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(Notification, "permission", "get").mockReturnValue("granted");
  vi.spyOn(navigator.serviceWorker, "getRegistration").mockResolvedValue({ pushManager } as never);
});

it("asks nobody by itself", async () => {
  vi.spyOn(Notification, "permission", "get").mockReturnValue("default");
  const ask = vi.spyOn(Notification, "requestPermission").mockResolvedValue("denied");
  await expect(push.requestPermissions(permissions)).rejects.toThrow("after a tap");
  expect(ask).not.toHaveBeenCalled();
  await push.inTap?.ask();
  expect(ask).toHaveBeenCalledOnce();
  expect(told).not.toHaveBeenCalled();
});

it("replaces a registration for an earlier key of the server", async () => {
  const unsubscribe = vi.fn(async () => true);
  pushManager.getSubscription.mockResolvedValueOnce({ unsubscribe });
  pushManager.subscribe.mockRejectedValueOnce(new Error("another key")).mockResolvedValueOnce(subscription);
  await push.requestPermissions(permissions);
  expect(unsubscribe).toHaveBeenCalledOnce();
  expect(told).toHaveBeenCalledExactlyOnceWith("registered", subscription);
});

it("says so when there is no push service, also when the browser waits for one for ever", async () => {
  pushManager.subscribe.mockRejectedValueOnce(new Error("no service"));
  await expect(push.requestPermissions(permissions)).rejects.toThrow("no service");
  expect(told).toHaveBeenCalledExactlyOnceWith("failed", "no service");
  pushManager.subscribe.mockReturnValueOnce(new Promise(() => {}));
  const waiting = push.requestPermissions(permissions);
  const outcome = expect(waiting).rejects.toThrow("does not answer");
  await vi.waitFor(() => expect(pushManager.subscribe).toHaveBeenCalledTimes(2));
  await time.advance(60_000);
  await outcome;
});

it("delivers what the service worker hands over, and nothing else of it", () => {
  const hear = (data: unknown) =>
    navigator.serviceWorker.dispatchEvent(new MessageEvent("message", { data }));
  hear("hello");
  hear({ type: "CACHE_UPDATED" });
  hear({ notification: { link: "/lists" } });
  expect(told).toHaveBeenCalledExactlyOnceWith("opened", { link: "/lists" });
});

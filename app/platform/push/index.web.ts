import type { Push, PushSettings } from "./types";

export type * from "./types";

// This file is there from the start, to hear of a notification that launched the application. `register.web.ts` comes later.

let settings: PushSettings | undefined;

async function register(): Promise<void> {
  if (settings) await (await import("./register.web")).register(settings);
}

/** What the service worker has put into the page's address. A text that nobody can read is delivered as it is. */
function readLaunch(): unknown {
  const text = new URLSearchParams(location.search).get("notification");
  if (text === null) return undefined;
  // Loading the page again must not deliver it again.
  window.history.replaceState(window.history.state, "", "/");
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

export const push: Push = {
  configure(given) {
    settings = given;
    const deliver = (data: unknown) => given.onNotification({ data, finish() {} });
    const launch = readLaunch();
    if (launch !== undefined) deliver(launch);
    navigator.serviceWorker?.addEventListener("message", ({ data }) => {
      if (data?.notification !== undefined) deliver(data.notification);
    });
    // By this lock the service worker knows that somebody listens.
    void navigator.locks?.request("kevra-notifications", () => new Promise(() => {}));
  },
  async requestPermissions() {
    if (push.inTap?.permission() !== "granted")
      throw new Error("A browser is asked after a tap on something that speaks of notifications");
    await register();
  },
  get inTap() {
    if (!settings?.serverKey || !("PushManager" in window)) return null;
    return {
      permission: () => Notification.permission,
      async ask() {
        if ((await Notification.requestPermission()) === "granted") await register();
      },
    };
  },
};

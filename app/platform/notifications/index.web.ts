import type { Notifications } from "./types";

export type * from "./types";

export const notifications: Notifications = {
  requestPermission: async () =>
    "Notification" in window && (await Notification.requestPermission()) === "granted",
  async notify(body) {
    const registration = await navigator.serviceWorker?.getRegistration();
    await registration?.showNotification("Kevra", { body });
  },
};

import type { Notifications } from "./types";

export type * from "./types";

const told: string[] = [];

export const notifications: Notifications = {
  requestPermission: async () => true,
  notify: async (text) => void told.push(text),
};

export const testNotifications = { told: told as readonly string[] };

import { requestPermissionsAsync, scheduleNotificationAsync } from "expo-notifications";
import type { Notifications } from "./types";

export type * from "./types";

export const notifications: Notifications = {
  requestPermission: async () => (await requestPermissionsAsync()).granted,
  async notify(body) {
    await scheduleNotificationAsync({ content: { body }, trigger: null });
  },
};

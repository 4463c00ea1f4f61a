import { getPermissionsAsync, requestPermissionsAsync, scheduleNotificationAsync } from "expo-notifications";
import { askInTurn } from "../permissions/askInTurn";
import type { Notifications } from "./types";

export type * from "./types";

export const notifications: Notifications = {
  requestPermission: async () => (await askInTurn(requestPermissionsAsync, getPermissionsAsync)).granted,
  async notify(body) {
    await scheduleNotificationAsync({ content: { body }, trigger: null });
  },
};

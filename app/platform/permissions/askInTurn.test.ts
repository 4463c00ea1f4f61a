import { expect, it, vi } from "vitest";
import { notifications } from "../notifications/index.native";
import { position } from "../position/index.native";
import { push } from "../push/index.native";
import { permissions } from "./index.native";

/** Android, where people allow whatever they are asked. What is asked while a question is open counts as refused. */
const android = vi.hoisted(() => {
  const asked: string[] = [];
  let isOpen = false;
  return {
    asked,
    async ask(name: string) {
      if (isOpen) return false;
      isOpen = true;
      asked.push(name);
      await new Promise((resolve) => setImmediate(resolve));
      isOpen = false;
      return true;
    },
  };
});

vi.mock("react-native", () => ({
  Platform: { OS: "android", Version: 36 },
  PermissionsAndroid: {
    request: async (name: string) => ((await android.ask(name)) ? "granted" : "never_ask_again"),
  },
}));
const answer = async (name: string) => ({ granted: await android.ask(name) });
vi.mock("expo-location", () => ({
  Accuracy: {},
  requestForegroundPermissionsAsync: () => answer("position"),
  watchPositionAsync: async () => ({ remove() {} }),
}));
vi.mock("expo-notifications", () => ({
  getDevicePushTokenAsync: async () => ({}),
  requestPermissionsAsync: (wanted?: object) => answer(wanted ? "push" : "notifications"),
}));

it("asks people for one permission after the other, so that Android takes none for refused", async () => {
  position.watch(() => {});
  const answers = await Promise.all([
    permissions.request("android.permission.BLUETOOTH_SCAN"),
    push.requestPermissions({ alert: true, badge: true, sound: true }),
    notifications.requestPermission(),
  ]);
  expect(answers).toEqual(["granted", undefined, true]);
  expect(android.asked).toEqual(["position", "android.permission.BLUETOOTH_SCAN", "push", "notifications"]);
});

import { expect, it, vi } from "vitest";
import { stopClock } from "../../testing/clock";
import { testAppState } from "../appState/index.node";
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
    /** Makes the application's window anew while people see this question, and forgets it. */
    forgets: "",
    async ask(name: string) {
      if (isOpen) return false;
      isOpen = true;
      asked.push(name);
      await new Promise((resolve) => setImmediate(resolve));
      isOpen = false;
      if (name === this.forgets) await new Promise(() => {});
      return true;
    },
  };
});

vi.mock("react-native", () => ({
  Platform: { OS: "android", Version: 36 },
  PermissionsAndroid: {
    check: async () => true,
    request: async (name: string) => ((await android.ask(name)) ? "granted" : "never_ask_again"),
  },
}));
const answer = async (name: string) => ({ granted: await android.ask(name) });
vi.mock("expo-location", () => ({
  Accuracy: {},
  getForegroundPermissionsAsync: async () => ({ granted: true }),
  requestForegroundPermissionsAsync: () => answer("position"),
  watchPositionAsync: async () => ({ remove() {} }),
}));
vi.mock("expo-notifications", () => ({
  getDevicePushTokenAsync: async () => ({}),
  getPermissionsAsync: async () => ({ granted: true }),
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

it("goes on when Android has forgotten a question, and takes what people have allowed", async () => {
  const time = stopClock();
  android.asked.length = 0;
  android.forgets = "android.permission.BLUETOOTH_SCAN";
  const answers = ["SCAN", "CONNECT"].map((what) =>
    permissions.request(`android.permission.BLUETOOTH_${what}`),
  );
  testAppState.set("background");
  await time.advance(60_000);
  expect(android.asked).toEqual(["android.permission.BLUETOOTH_SCAN"]);
  testAppState.set("active");
  await time.advance(1000);
  expect(await Promise.all(answers)).toEqual(["granted", "granted"]);
});

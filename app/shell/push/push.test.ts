import { afterAll, beforeAll, beforeEach, expect, it, test, vi } from "vitest";
import { AppCommandRouter } from "../../core/application/AppCommandRouter";
import { recentEntries } from "../../core/logging";
import { testPush } from "../../platform/push/index.node";
import {
  clearAuthState,
  deviceAuthReducer,
  deviceAuthResponse,
  selectDeviceAuthState,
} from "../../state/auth/deviceAuth";
import {
  forgetMarks,
  insert,
  leaveLocation,
  LOCATION_ID,
  marks,
  openLocation,
  query,
} from "../../testing/location";
import { idOf } from "../../testing/people";
import { openStore } from "../../testing/store";
import { configurePushNotifications } from "./configure";
import { handleOnRegister, requestPushNotificationPermissions } from "./registration";

const store = openStore({ deviceAuth: deviceAuthReducer });
const known = { deviceId: idOf("dev"), physicalDeviceId: idOf("hardware"), locationId: LOCATION_ID };
const readToken = () => selectDeviceAuthState(store.state).pushToken;
const readRows = () =>
  query(
    `SELECT id, pushToken, platform FROM Device UNION ALL SELECT id, pushToken, platform FROM PhysicalDevice`,
  );

beforeAll(async () => {
  configurePushNotifications();
  await openLocation();
  await insert("Device", [{ id: idOf("dev") }, { id: idOf("other") }]);
  await insert("PhysicalDevice", [{ id: idOf("hardware") }]);
});
beforeEach(async () => {
  store.dispatch(clearAuthState());
  store.dispatch(deviceAuthResponse(known));
  await forgetMarks();
});
afterAll(leaveLocation);

it("tells the server how it reaches this device, once in each run", async () => {
  testPush.setToken("first");
  await requestPushNotificationPermissions();
  await vi.waitFor(() => expect(readToken()).toBe("first"));
  expect(await readRows()).toEqual([
    { id: idOf("dev"), pushToken: "first", platform: "web" },
    { id: idOf("other"), pushToken: null, platform: null },
    { id: idOf("hardware"), pushToken: "first", platform: "web" },
  ]);
  expect(await marks()).toEqual(["Device", "PhysicalDevice"]);
  await forgetMarks();
  await handleOnRegister({ token: "first" });
  expect(await marks()).toEqual([]);

  store.dispatch(clearAuthState());
  store.dispatch(deviceAuthResponse({ ...known, physicalDeviceId: null }));
  await handleOnRegister({ token: "first" });
  expect(await marks()).toEqual(["Device"]);
});

it("keeps the old token where the new one could not be written", async () => {
  store.dispatch(deviceAuthResponse({ locationId: idOf("elsewhere") }));
  await handleOnRegister({ token: "second" });
  store.dispatch(deviceAuthResponse(known));
  await query(
    "CREATE TRIGGER Full BEFORE UPDATE ON PhysicalDevice BEGIN SELECT raise(ABORT, 'no room'); END",
  );
  await expect(handleOnRegister({ token: "second" })).rejects.toThrow("no room");
  await query("DROP TRIGGER Full");
  expect(readToken()).toBeNull();
  expect(await marks()).toEqual([]);
  expect((await readRows()).map(({ pushToken }) => pushToken)).not.toContain("second");
});

test("a notification waits for the start, and one that can't be followed changes nothing", async () => {
  const lists = vi.fn(async () => {});
  AppCommandRouter.registerNamespace("lists", lists);
  const id = idOf("list");
  const link = "/lists";
  for (const data of [
    null,
    "no JSON",
    { title: "Hello" },
    { link: "/labels/print", params: { labelId: id } },
    { link, params: { listInstanceId: id } },
  ])
    expect(await testPush.open(data)).toBe("noData");
  expect(lists).not.toHaveBeenCalled();
  await AppCommandRouter.completeStartup();
  const command = { namespace: "lists", data: { listInstanceId: id } };
  expect(lists).toHaveBeenCalledExactlyOnceWith(command, expect.anything());
  await testPush.open({ link });
  expect(lists).toHaveBeenCalledTimes(2);
  const logged = recentEntries().map(({ signature }) => signature);
  expect(logged.filter((signature) => signature === "NOTIFICATION_HANDLED")).toHaveLength(6);
  expect(logged.filter((signature) => signature === "NOTIFICATION_HANDLER_FAILED")).toHaveLength(4);
});

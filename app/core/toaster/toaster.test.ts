import { afterEach, expect, test, vi } from "vitest";
import { addToast, getToast, removeAllToasts, removeToast, toasterReducer } from ".";
import { testDevice } from "../../platform/device";
import { links, testLinks } from "../../platform/links";
import { SUPPORT_NUMBER, makeCallToSupport } from "../application/support";
import { APP_ID } from "../constants";

type Action = Parameters<typeof toasterReducer>[1];
const listAfter = (...actions: readonly Action[]) =>
  actions.reduce(toasterReducer, { toastList: [] }).toastList.map(({ toastId }) => toastId);

afterEach(() => testDevice.set({}));

test("shows one toast of an id, and names those without one", () => {
  const version = addToast("NEW_VERSION_TOAST");
  expect(listAfter(version, version)).toEqual(["NEW_VERSION_TOAST"]);
  expect(listAfter(version, removeToast("NEW_VERSION_TOAST"), version)).toEqual(["NEW_VERSION_TOAST"]);
  expect(listAfter(addToast("No such toast"))).toEqual([]);

  const note = addToast({ content: "Saved" });
  expect(listAfter(version, addToast("LONG_STARTUP_TIME"), note)).toEqual([
    "NEW_VERSION_TOAST",
    "LONG_STARTUP_TIME",
    2,
  ]);
  // The list is as long as when the last one was named.
  expect(listAfter(note, note, removeToast(0), note)).toEqual([1, 2]);
  expect(listAfter(version, addToast({ toastId: "", content: "Saved" }))).toEqual(["NEW_VERSION_TOAST", 1]);
  expect(listAfter(version, note, removeAllToasts())).toEqual([]);
});

test("tells of each printer by itself", () => {
  const reboots = ["a", "b"].map((id) => addToast(getToast("PRINTER_REBOOT_COMPLETE", id, "Kitchen")));
  expect(listAfter(...reboots)).toEqual(["PRINTER_REBOOT_COMPLETE:a", "PRINTER_REBOOT_COMPLETE:b"]);

  const update = (succeeded: boolean) =>
    getToast("PRINTER_FIRMWARE_UPDATE_COMPLETE", "a", "Kitchen", succeeded).content;
  expect(update(false)).toContain(
    `Kitchen's firmware failed to update. Please contact Kevra Support at ${SUPPORT_NUMBER}`,
  );
  expect(update(true)).toBe("Kitchen's firmware has successfully been updated. You may begin printing now.");
});

test("leads to what the platform has", async () => {
  expect(getToast("TIMEZONE_DIFFERENCE").buttons).toEqual([]);
  testDevice.set({ platform: "android" });
  const [settings] = getToast("TIMEZONE_DIFFERENCE").buttons ?? [];
  settings?.onPress(vi.fn());
  getToast("NEW_VERSION_TOAST").buttons?.[0]?.onPress(vi.fn());
  await makeCallToSupport("555");
  testDevice.set({ platform: "ios" });
  await makeCallToSupport("555");
  expect(testLinks.opened).toEqual([
    "settings:date-time",
    `https://play.google.com/store/apps/details?id=${APP_ID.ANDROID}`,
    "tel:555",
    "telprompt:555",
  ]);
});

test("says when a button could not do its work", async () => {
  vi.spyOn(links, "openDateTimeSettings").mockRejectedValueOnce(new Error("No settings"));
  testDevice.set({ platform: "android" });
  const dispatch = vi.fn();
  getToast("TIMEZONE_DIFFERENCE").buttons?.[0]?.onPress(dispatch);
  await vi.waitFor(() => expect(dispatch).toHaveBeenCalledOnce());
  expect(listAfter(...dispatch.mock.calls.flat())).toEqual(["The settings could not be opened."]);
});

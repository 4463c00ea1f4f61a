import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { dbManager } from "../../../database";
import { PrinterLogQueue } from "../../../peripherals/deviceManager/printerLogQueue";
import { ErrorCode } from "../../../peripherals/errors/ErrorCode";
import { CoreErrors } from "../../../peripherals/errors/groups";
import { str2Hex } from "../../../peripherals/hexText";
import { addDevice, updateDevice } from "../../../peripherals/state/deviceManager";
import { sendPrinterCommand } from "../../../peripherals/state/printerCommands";
import { PrinterStatusStore, StatusCheckProfile } from "../../../printing/status/printerStatusStore";
import { deviceAuthResponse } from "../../../state/auth/deviceAuth";
import { driveClock, MORNING } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen } from "../../../testing/screen";
import PrintersContainer from "./PrintersContainer";

const time = driveClock();
const ROOT = "/developer/printers/local";
const button = (name: string) => page.getByRole("button", { name, exact: true });
const tab = (name: string) => page.getByRole("tab", { name });
const says = (text: string | RegExp) => expect.element(page.getByText(text).first()).toBeVisible();

/**
 * Reachable and configured over one interface. The serial differs from the id, "Line-1" for
 * "Line", so a mix-up of the two would show.
 */
const printerNamed = (name: string, way: "WiFi" | "BLE" = "WiFi") => ({
  id: name,
  serial: `${name}-1`,
  printerName: name,
  typeIds: { ZEBRA: name },
  interfaces: [way],
  connected: [],
  configuredInterfaces: [way],
  configuredPrinter: true,
});

/**
 * The printers arrive after the first drawing, Line first, which makes it the one that the
 * container falls back to.
 */
const open = (path = ROOT) => {
  const screen = drawScreen(<PrintersContainer />, { path });
  for (const name of ["Line", "Pass"]) screen.store.dispatch(addDevice(printerNamed(name)));
  return { ...screen, path: () => screen.store.history.location.pathname };
};

beforeEach(() => page.viewport(1280, 800));

test("the path says which printer is looked into, and how", async () => {
  const { store } = drawScreen(<PrintersContainer />, { path: `${ROOT}/Pass` });
  const path = () => store.history.location.pathname;
  // BLE isn't among the interfaces that the container asks for, so this printer doesn't count.
  store.dispatch(addDevice(printerNamed("Far", "BLE")));
  await says("No printers found");
  store.dispatch(addDevice(printerNamed("Line")));
  store.dispatch(addDevice(printerNamed("Pass")));
  // The path names Pass but no tool, so no route fits and the fallback leads to the first printer
  // instead.
  await expect.poll(path).toBe(`${ROOT}/Line/commands`);
  await tab("Status Checks").click();
  expect(path()).toBe(`${ROOT}/Line/status-checks`);
  // The pattern passes over buttons whose name begins with "Menu", even if Pass is in it.
  await page
    .getByRole("navigation")
    .getByRole("button", { name: /^(?!Menu).*Pass/ })
    .click();
  expect(path()).toBe(`${ROOT}/Pass/commands`);
  // Both devices stay in the store, but are no longer configured.
  store.dispatch(updateDevice("Pass", { configuredPrinter: false }));
  store.dispatch(updateDevice("Line", { configuredPrinter: false }));
  await says("No printers found");
});

test("a command brings the printer's answer, or says in words why there is none", async () => {
  const { place, store } = open();
  const send = async (preset: string) => {
    await button(preset).click();
    await button("Send").click();
    // Shows that the exchange is under way before the store is searched for its action.
    await expect.element(button("Send")).toBeDisabled();
    // Earlier sends have left their actions too, so the last one is this one.
    const command = store.actions.findLast(sendPrinterCommand.match)?.payload;
    return { text: command?.commandType, tell: command?.eventCallback ?? (() => {}) };
  };
  const { text, tell } = await send("Identification");
  expect(text).toBe("~HI\n");
  // The answer comes in two pieces, with a control character at each end. They are joined and lose
  // the framing: "ZD421,V93".
  tell({
    event: {
      name: "sendCompleted",
      data: { iface: "WiFi", data: [str2Hex("\x02ZD421"), str2Hex(",V93\x03")] },
    },
  });
  await says("ZD421,V93");
  expect(await findFlaws(place)).toEqual([]);

  const sensors = await send("Media sensor values");
  // The text goes out with the line breaks at both its ends, as the tool trims it just to see
  // whether it is empty.
  expect(sensors.text).toBe(
    '\n^XA\n^SS117,254,002,2400,152,128,050,050,128\n^JUS\n^XZ\n\n! U1 do "device.reset" ""\n\n',
  );
  const error = new ErrorCode(CoreErrors.CODES.DEVICE_NOT_FOUND);
  // Settles nothing, as a completed send with an error concerns one interface. The `sendError`
  // after it ends the exchange.
  sensors.tell({ event: { name: "sendCompleted", error } });
  sensors.tell({ event: { name: "sendError", error } });
  await says("Could not find device");

  await send("Pause");
  // Nobody answers this command, so the whole of `LONGEST_ANSWER` passes and the wait ends in an
  // error.
  await time.advance(60_000);
  await says(/has not answered within a minute/);
  await expect.element(button("Send")).toBeEnabled();
});

test("status checks are shown as they come, and can be made to come more often everywhere", async () => {
  const { place } = open(`${ROOT}/Line/status-checks`);
  await says("No status check data");
  // Ten seconds before the clock of the test, which stands at 9:30:00. Five more seconds make the
  // age 15.
  const endTime = new Date(2026, 2, 11, 9, 29, 50).getTime();
  const reading = { printerStatus: "READY", startTime: endTime - 245, endTime } as const;
  // Recorded under the serial, by which the screen looks the data up.
  PrinterStatusStore.recordReading("Line-1", "WiFi", reading);
  await says("- READY - 9:29:50 am (took 245ms)");
  await says("Last reading 10 sec ago");
  await says(/Raw data \(~0\.\d\d kb\)/);
  await time.advance(5000);
  await says("Last reading 15 sec ago");

  const configure = async () => {
    await button("More").click();
    await page.getByRole("menuitem").click();
  };
  const field = (name: string) => page.getByRole("textbox", { name });
  await configure();
  await expect.element(field("Wifi status check interval")).toHaveValue("60000");
  // Not a number, so it can't be saved. Closing the drawer must leave the interval of 10 seconds
  // as it was.
  await field("USB status check interval").fill("soon");
  await expect.element(button("Save")).toBeDisabled();
  await button("Close").click();
  await expect.element(button("Save")).not.toBeInTheDocument();
  expect(PrinterStatusStore.getStatusCheckInterval("USB")).toBe(10_000);

  await configure();
  await field("USB status check interval").fill("5000");
  await field("Wifi status check interval").fill("30000");
  await field("Bluetooth status check interval").fill("20000");
  await field("Wifi timeout").fill("9000");
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  await button("Save").click();
  await expect.element(button("Save")).not.toBeInTheDocument();
  // The saved numbers are expected under this profile.
  PrinterStatusStore.setStatusCheckProfile(StatusCheckProfile.HIGH);
  expect(PrinterStatusStore.getStatusCheckProfile()).toEqual({
    USB: 5000,
    WiFi: 30_000,
    BT: 20_000,
    BLE: 30_000,
    maxAge: 30_000,
  });
  expect(PrinterStatusStore.getStatusCheckTimeout("WiFi")).toBe(9000);
});

test("what is said to a printer is recorded on demand, with the answer or the failure", async () => {
  const { place, store } = open(`${ROOT}/Line/logs`);
  const device = store.state.deviceManager.devices.Line;
  if (!device) throw new Error("There is no printer");
  // The log keeps seconds and `MORNING` is in milliseconds. The row shows it as 9:30:00 am.
  const exchange = { device, messages: [{ body: "~HS" }], timestamp: MORNING / 1000 };
  const response = [{ iface: "WiFi", data: [str2Hex("030,0")] }] as const;
  await says("Switch on Record to see what is sent.");
  PrinterLogQueue.addLog("Line", exchange);
  await button("Record").click();
  PrinterLogQueue.addLog("Line", { ...exchange, response });
  // Has the same question as the entry before, so a search for "busy" can tell them apart by the
  // outcome alone.
  PrinterLogQueue.addLog("Line", { ...exchange, error: new Error("Line is busy") });
  await says("9:30:00 am · 030,0");
  await page.getByRole("textbox", { name: "Search" }).fill("busy");
  await expect.element(page.getByText("030,0")).not.toBeInTheDocument();
  expect(await findFlaws(place)).toEqual([]);
  await page.getByText(/Failed: Line is busy/).click();
  // The drawer has the message because the error is serialised first; plain JSON of an `Error` is
  // an empty object.
  await says(/"message": "Line is busy"/);
  await button("Close").click();
  await button("Clear").click();
  // The second press switches the recording off. The queue is shared by the module, so it is left
  // empty and paused.
  await button("Record").click();
  expect([PrinterLogQueue.getIsPaused(), PrinterLogQueue.getLogs("Line")]).toEqual([true, []]);
});

test("the history has each row of the printer, and says which are this device's", async () => {
  const { place, store } = open(`${ROOT}/Line/history`);
  const rowOf = (id: string, active: number) => ({
    id,
    name: `Line ${id}`,
    active,
    updateTime: 1,
    createTime: 1,
  });
  // A mock, so that its query can be checked and a later reading can be made to fail.
  const printers = { find: vi.fn(async () => [rowOf("new", 1), rowOf("old", 0)]) };
  const links = { find: async () => [{ printerId: "old" }] };
  // Ignores the names it is asked for, so the order must be that in `useHistoryRows`: printers
  // first, then links.
  const write = { getRepositories: () => [printers, links] };
  vi.spyOn(dbManager, "connections", "get").mockReturnValue({
    write,
  } as unknown as typeof dbManager.connections);
  // The history isn't read until the device has an id.
  store.dispatch(deviceAuthResponse({ deviceId: "tablet" }));
  // Makes the row "new" the one in use, while the link above makes "old" this device's.
  store.dispatch(updateDevice("Line", { databaseId: "new" }));
  await says("Line old");
  // Checks the order of the rows as well as which badges belong to which.
  expect(place.textContent).toMatch(/Line new.*In use.*Line old.*Removed.*This device/);
  expect(printers.find).toHaveBeenCalledWith({ where: { serial: "Line-1" }, order: { updateTime: "DESC" } });
  expect(await findFlaws(place)).toEqual([]);
  printers.find.mockRejectedValue(new Error("disk I/O error"));
  // Any change makes a new device object, on which the effect depends, so the history is read
  // again and now fails.
  store.dispatch(updateDevice("Line", { printerName: "Other" }));
  await says("The history could not be read");
});

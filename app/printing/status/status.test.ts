/*
 * Runs the printing tasks against a simulated printer and a test location, and checks what the
 * state, the server, the console and the people get to know of the printer's status. Time stands
 * still until a test advances it, so the waits are chosen to fall short of the intervals and
 * timeouts of the status checks, or beyond them. The printer, the status store and the live
 * connections outlive a single test, so the printer is reset before each test, and a changed
 * profile or an opened connection is taken back after it.
 */
import { beforeEach, expect, it, onTestFinished, vi } from "vitest";
import { VirtualPrinter } from "../../../server/printers/virtualPrinter";
import { RemoteConsoleManager } from "../../core/logging/RemoteConsoleManager";
import { addToast } from "../../core/toaster/toasts";
import { dbManager } from "../../database";
import { ble } from "../../peripherals/interfaces/ble/ble";
import { wifi } from "../../peripherals/interfaces/wifi/wifi";
import { startDiscovery, updateDevice } from "../../peripherals/state/deviceManager";
import {
  selectPrinterDeviceBySerial,
  setPersistentStatusCheckState,
  startPersistentStatusCheck,
} from "../../peripherals/state/printers";
import { setFeatureToggles } from "../../state/featureToggles";
import { liveConnections, type LiveRecord } from "../../sync/live/connections";
import { forgetMarks, LOCATION_ID, marks, query } from "../../testing/location.node";
import { bringNear, startPrinter, testModel } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import { startConsole } from "../../testing/remoteConsole.node";
import { printingTasks } from "../tasks/rootTask";
import { checkSinglePrinterStatus } from "./checkSinglePrinterStatus";
import { CLOSE_LOOK, PrinterStatusStore } from "./printerStatusStore";

const printer = await startPrinter();
const { serial, address } = printer.model;
const location = printingLocation();
const { time } = location;

/**
 * Reads the state anew at each call, so that a test sees the present status after it has advanced
 * the time.
 */
const device = (wanted = serial) =>
  selectPrinterDeviceBySerial(wanted)(location.store.state) ?? expect.fail("Nobody knows the printer");
const status = () => device().printerStatus;

/** What the server hears. */
const openLine = () => {
  const sent: LiveRecord[] = [];
  const line = { isConnected: true };
  liveConnections.set(LOCATION_ID, {
    checkIsConnected: () => line.isConnected,
    trySyncUp: (records = []) => void sent.push(...[records].flat()),
    forceReconnect: () => undefined,
    disconnect: () => undefined,
  });
  onTestFinished(() => void liveConnections.delete(LOCATION_ID));
  return { line, told: () => sent.splice(0).map(({ row }) => row["lastKnownStatus"]) };
};

// The toggles are set even though they are empty, because the status tasks wait for them. The ten
// seconds leave room for the first check, which runs as soon as the tasks do.
beforeEach(async () => {
  printer.set({ isSilent: false, isPaused: false, isLidOpen: false, labelsLeft: Infinity });
  await location.fill("Printer", [sharedPrinter({ serial, name: "Kitchen line", ipAddress: address })]);
  location.store.dispatch(setFeatureToggles({}));
  location.startDeviceManager({ WiFi: wifi, BLE: ble });
  location.start(printingTasks);
  await time.advance(10_000);
});

// With the low profile, a printer is asked over Wi-Fi once in 60 seconds. After 10 + 20 seconds no
// check is due, so the open lid is unknown; after 50 more it is known.
it("it is known how a printer is: after a while, or as soon as somebody asks", async () => {
  expect(status()).toBe("READY");
  printer.set({ isLidOpen: true });
  await time.advance(20_000);
  expect(status()).toBe("READY");
  await time.advance(50_000);
  expect(status()).toBe("PRINTER_LID_OPEN");
  printer.set({ isLidOpen: false, isSilent: true });
  location.store.dispatch(startPersistentStatusCheck());
  // Longer than the 25 seconds that a check waits for an answer by default.
  await time.advance(30_000);
  expect(status()).toBe("CONNECTION_ERROR");
  expect(location.heard(setPersistentStatusCheckState).at(-1)).toBe(false);
});

// The distance to the last check counts without its sign. A plain difference would be about minus
// 3,600,000 ms, and no check would be due for an hour.
it("printers are asked as before when somebody sets the device's clock back", async () => {
  time.set(time.now() - 60 * 60 * 1000);
  printer.set({ isLidOpen: true });
  await time.advance(70_000);
  expect(status()).toBe("PRINTER_LID_OPEN");
});

it("whoever looks at a printer sees within seconds what it wants", async () => {
  PrinterStatusStore.setStatusCheckProfile(CLOSE_LOOK);
  // The profile belongs to the store that all tests share, so it has to go back.
  onTestFinished(() => PrinterStatusStore.setStatusCheckProfile("low"));
  await time.advance(5000);
  printer.set({ isLidOpen: true });
  await time.advance(4000);
  expect(status()).toBe("PRINTER_LID_OPEN");
  printer.set({ isLidOpen: false });
  await time.advance(4000);
  expect(status()).toBe("READY");
});

it("whoever is content with what was heard a moment ago asks nobody", async () => {
  const check = (cacheBufferMs?: number) =>
    location.run(() => checkSinglePrinterStatus(device().id, { cacheBufferMs }));
  expect(await check()).toMatchObject({ printerStatus: "READY", skipped: false, iface: "WiFi" });
  printer.set({ isLidOpen: true });
  // Hardly any time has passed since the last answer, so it is within the 5000 ms and stands,
  // though the lid is open by now.
  expect(await check(5000)).toEqual({ printerStatus: "READY", skipped: true });
  expect(await check()).toMatchObject({ printerStatus: "PRINTER_LID_OPEN", skipped: false });
});

it("a printer that the network has given another address is found there", async () => {
  // The printer doesn't answer at this address, so the worker searches the network, and what it
  // finds puts the right address back.
  location.store.dispatch(updateDevice(device().id, { ipAddress: "192.168.20.99" }));
  await time.advance(70_000);
  expect([status(), device().ipAddress]).toEqual(["READY", address]);
});

it("a printer that prints over Bluetooth is ready, though only others reach it over Wi-Fi", async () => {
  const counter = new VirtualPrinter({ ...testModel, serial: "D8J193512399" });
  const near = bringNear(counter);
  onTestFinished(() => near.remove());
  const row = { serial: counter.model.serial, name: "Counter", ipAddress: "192.168.20.42" };
  await location.fill("Printer", [sharedPrinter(row)]);
  await time.advance(2000);
  location.store.dispatch(startDiscovery(5000, ["BLE"]));
  await time.advance(70_000);
  const statuses = new Set<unknown>();
  // Collects each status that the state passes through, so even a short CONNECTION_ERROR between
  // two checks would show in the set. The 200 seconds hold at least three rounds of 60.
  onTestFinished(location.store.subscribe(() => statuses.add(device(row.serial).printerStatus)));
  await time.advance(200_000);
  expect([...statuses]).toEqual(["READY"]);
  near.remove();
  // Up to 60 seconds until the next check and 25 for the missing answer fit into this.
  await time.advance(100_000);
  expect([...statuses]).toEqual(["READY", "CONNECTION_ERROR"]);
});

it("a printer that restarts is back with its first answer, and people hear it once", async () => {
  printer.set({ isSilent: true });
  location.store.dispatch(updateDevice(device().id, { printerStatus: "REBOOTING" }));
  // Two rounds without an answer: silence neither changes REBOOTING nor tells people anything.
  await time.advance(130_000);
  expect([status(), location.heard(addToast)]).toEqual(["REBOOTING", []]);
  printer.set({ isSilent: false });
  await time.advance(130_000);
  expect(status()).toBe("READY");
  expect(location.heard(addToast)).toMatchObject([
    { toast: { content: 'Printer "Kitchen line" rebooted successfully.' } },
  ]);
});

it("other devices hear of each change once, and each day that the printer is still there", async () => {
  const { line, told } = openLine();
  await forgetMarks();
  await time.advance(200_000);
  expect(told()).toEqual(["ready"]);
  line.isConnected = false;
  printer.set({ labelsLeft: 0 });
  await time.advance(70_000);
  expect([status(), told()]).toEqual(["PAPER_OUT", []]);
  line.isConnected = true;
  // The empty roll was not noted as sent while the line was down, so the next tick of the worker
  // finds it to be news, without waiting for a new round.
  await time.advance(2000);
  expect(told()).toEqual(["paperOut"]);
  expect(await query("SELECT lastKnownStatus FROM Printer")).toEqual([{ lastKnownStatus: "paperOut" }]);
  expect(await marks()).toEqual([]);
  // What was sent counts for less than 24 hours, so the same status goes out again.
  time.set(time.now() + 24 * 60 * 60 * 1000);
  await time.advance(70_000);
  expect(told()).toEqual(["paperOut"]);
});

it("a console hears the steps of a check as they happen, and without it the check is the same", async () => {
  const console = await startConsole();
  onTestFinished(RemoteConsoleManager.disconnect);
  await RemoteConsoleManager.init(console.host, console.port);
  const check = () => checkSinglePrinterStatus(device().id);
  const heard = () => console.heard.map(([, value]) => (value as { readonly args: readonly unknown[] }).args);
  printer.set({ isSilent: true });
  location.start(check);
  // No time passes, so the printer can still answer.
  const begun = [["checkInterfaces: WiFi"], ["shouldRunImmediate: false"]];
  // The messages travel over a connection, which takes real time and not the test's.
  await vi.waitFor(() => expect(heard()).toEqual(begun));
  await time.advance(60_000);
  const result = ["result", expect.objectContaining({ printerStatus: "CONNECTION_ERROR" })];
  await vi.waitFor(() => expect(heard()).toContainEqual(result));
  expect(console.heard[0]).toEqual([
    "log",
    expect.objectContaining({ tags: ["printerStatusCheck", serial] }),
  ]);

  await console.close();
  printer.set({ isSilent: false, isPaused: true });
  expect(await location.run(check)).toMatchObject({ printerStatus: "PRINTER_PAUSED", iface: "WiFi" });
});

it("a printer's status brings the server no empty value for a column that came with an update", async () => {
  openLine();
  const line = liveConnections.get(LOCATION_ID) ?? expect.fail("There is no line");
  const send = vi.spyOn(line, "trySyncUp");
  // The migration without a sync time stands for the update whose column the server must not get
  // yet.
  await dbManager.runWriteQuery([
    ["UPDATE Migration SET syncTime = 5"],
    ["UPDATE Migration SET syncTime = NULL WHERE name = 'migration1571870800078'"],
    ["UPDATE Printer SET syncedTime = 5"],
  ]);
  printer.set({ isLidOpen: true });
  await time.advance(70_000);
  const [record] = [send.mock.lastCall?.[0] ?? []].flat();
  expect(record?.row).toMatchObject({ lastKnownStatus: "lidOpen", syncedTime: 5 });
  expect(record?.row).not.toHaveProperty("isDefault");
});

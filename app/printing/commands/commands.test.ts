/*
 * Drives the printer commands, the calibration and the settings' read-outs against a simulated
 * printer that is reached through the device manager. The printer is shared by all tests, so its
 * condition is put back and it is restarted before each one. Tests send commands by serial number,
 * move the clock on, and compare three things: what the printer did, what the store says and what
 * the caller was told.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { recentEntries } from "../../core/logging";
import { addToast } from "../../core/toaster/toasts";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { hexArrayToString } from "../../peripherals/hexText";
import { updateDevice } from "../../peripherals/state/deviceManager";
import {
  selectPrinterDeviceBySerial,
  startCalibration,
  synchronizePrinterStatus,
} from "../../peripherals/state/printers";
import { getPrinterDetails, getPrinterReport } from "../../peripherals/state/printerSettings";
import { CANCEL_ALL, PAUSE, RESET_DEVICE, TEST_PRINT, UNPAUSE } from "../../peripherals/zebra/constants";
import { getVar, setVar } from "../../peripherals/zebra/SGD";
import { startPrinter } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import { printingTasks } from "../tasks/rootTask";
import { createPrinterCommands } from "./printerCommands";

const printer = await startPrinter();
const { serial, address } = printer.model;
const location = printingLocation();
const { time } = location;

/**
 * Read afresh on each call, since a device taken from the store earlier would not show later
 * changes.
 */
const device = (): PrinterDevice =>
  selectPrinterDeviceBySerial(serial)(location.store.state) ?? expect.fail("Nobody knows the printer");
/**
 * Empties the printer's list, so each call gives just the labels since the last one. Of each label
 * it keeps the last text up to the first line break, which ZPL writes as \&.
 */
const printed = () => printer.labels.splice(0).map(({ texts }) => texts.at(-1)?.split("\\&")[0]);
const error = () => location.store.state.printerQueue.error;

let commands: ReturnType<typeof createPrinterCommands>;
/** Gives the answer, or why there is none. */
const tell = (command: string, force = false) =>
  time.until(
    commands.sendCommandAsync(serial, command, undefined, { force }).then(
      (event) => event,
      (failure: Error) => failure.message,
    ),
  );

beforeEach(async () => {
  // Tests leave the printer paused, open, silent or out of labels, and the next one must not
  // inherit that.
  printer.set({ isSilent: false, isPaused: false, isLidOpen: false, labelsLeft: Infinity });
  printer.restart();
  await location.fill("Printer", [sharedPrinter({ serial, name: "Kitchen line", ipAddress: address })]);
  location.startDeviceManager();
  location.start(printingTasks);
  // Gives the device manager time to find the printer. Before that, a command by serial number
  // would have nothing to go to.
  await time.advance(5000);
  commands = createPrinterCommands(location.store);
});

describe("a printer is told", () => {
  it("what it can do by a name, and whatever else as it is", async () => {
    commands.testPrint(serial);
    commands.printAlignmentLabel(serial);
    await time.advance(5000);
    expect(printed()).toEqual([
      "Kevra test print over WiFi",
      "Label content will print inside this box. Ensure the entire box is visible",
    ]);
    // A command without a name of its own is sent to the printer as it stands, and its answer
    // comes back as hex text, with the quotes that the printer puts around the value.
    const answer = await tell(getVar("device.product_name"));
    expect(answer).toMatchObject({ name: "sendCompleted" });
    const { data } = (answer as { data: { data: readonly string[] } }).data;
    expect(hexArrayToString(data)).toBe('"ZD421"');
    expect(await time.until(commands.enablePeeler(serial))).toMatchObject({ res: { name: "sendCompleted" } });
    expect([printer.settings.get("media.printmode"), printer.mistakes]).toEqual(["P", []]);
  });

  it("nothing that its state does not allow, unless it has to", async () => {
    printer.set({ isPaused: true });
    const paused = "Printer paused. Labels will resume printing when no longer paused. (Kitchen line)";
    // A paused printer refuses to cancel but accepts the command that ends the pause. The refusal
    // reaches both the caller and the error in the store.
    expect(await tell(CANCEL_ALL)).toBe(paused);
    expect([error().message, error().errorType]).toEqual([paused, "PRINTER_PAUSED"]);
    expect(await tell(UNPAUSE)).toMatchObject({ name: "sendCompleted" });
    // The printer is running again, yet the store still says paused: sending the command doesn't
    // by itself update the status.
    expect([printer.condition.isPaused, device().printerStatus]).toEqual([false, "PRINTER_PAUSED"]);

    // With two troubles at once the open lid is the one reported.
    printer.set({ isLidOpen: true, labelsLeft: 0 });
    commands.testPrint(serial);
    await time.advance(5000);
    expect([error().errorType, printed()]).toEqual(["PRINTER_LID_OPEN", []]);
    // Forced, the setting goes through although the lid is still open and the labels are out.
    await tell(setVar("ezpl.print_width", 300), true);
    expect(printer.settings.get("ezpl.print_width")).toBe("300");
  });

  it("to restart, and is not taken to be back before it went", async () => {
    const ask = () => location.store.dispatch(synchronizePrinterStatus(device().id));
    // Not awaited yet, so that the status can change and be asked for while the command is still
    // under way.
    const told = tell(RESET_DEVICE);
    location.store.dispatch(updateDevice(device().id, { printerStatus: "REBOOTING" }));
    ask();
    await told;
    // An answer from before the restart must not count as the printer being back, so the status
    // stays and no toast appears.
    expect([device().printerStatus, location.heard(addToast)]).toEqual(["REBOOTING", []]);
    await time.advance(10_000);
    ask();
    await time.advance(5000);
    // Asked again after 10 seconds, the printer is ready, and that is announced once.
    expect([device().printerStatus, location.heard(addToast).length]).toEqual(["READY", 1]);
  });

  // The first case leaves the device as it is but silent; the second also takes away its
  // interfaces, so there is no way left to reach it.
  it.each([
    ["could not hear that", {}],
    ["could not be found", { interfaces: [], connected: [] }],
  ])("to restart, and has not done so when it %s", async (_, changes) => {
    printer.set({ isSilent: true });
    await time.advance(10_000);
    location.store.dispatch(updateDevice(device().id, changes));
    const told = tell(RESET_DEVICE);
    location.store.dispatch(updateDevice(device().id, { printerStatus: "REBOOTING" }));
    expect(await told).toContain("Printer not found");
    // A restart that was never heard must not leave the printer shown as rebooting.
    expect(device().printerStatus).toBe("CONNECTION_ERROR");
  });
});

it("whoever waits for a printer that is not there hears it", async () => {
  printer.set({ isSilent: true });
  await time.advance(10_000);
  expect(await tell(PAUSE)).toBe(
    "Printer not found. Check to make sure it’s turned on and connected in printer settings. (Kitchen line)",
  );
  // Force skips the refusal by state, so the sending itself is tried, and its failure ends up in
  // the log.
  await tell(TEST_PRINT, true);
  expect(
    recentEntries().findLast(({ signature }) => signature === "handleDirectPrinterCommand error"),
  ).toMatchObject({
    fields: { "%error": "SEND_FAILED" },
  });
  // An unknown serial number is turned down at once, without a command being dispatched.
  await expect(commands.sendCommandAsync("another", PAUSE)).rejects.toThrow("Printer not found");
  location.store.dispatch(startCalibration(device().id));
  await time.advance(60_000);
  expect(location.store.state.printers).toMatchObject({
    calibrationInProgress: false,
    calibrationStatus: "FAILED",
  });
});

it("the settings read what a printer is set to", async () => {
  // The two requests name the same printer differently: by the global id of its database row, and
  // by its device id.
  location.store.dispatch(getPrinterDetails(toGlobalId("Printer", device().databaseId ?? "")));
  location.store.dispatch(getPrinterReport(device().id));
  await time.advance(60_000);
  const { printerDetails, printerReport } = location.store.state.printerSettings;
  expect(printerDetails).toMatchObject({ loading: false, errors: [], details: { "wlan.essid": "Kitchen" } });
  expect(printerReport.content).toContain("wlan.essid : Kitchen");
  location.store.dispatch(getPrinterDetails("nobody"));
  // No time has to pass, because an id that matches no printer fails before anything is sent.
  await time.advance(0);
  expect(location.store.state.printerSettings.printerDetails.errors).toHaveLength(1);
});

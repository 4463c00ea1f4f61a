/*
 * Plays firmware updates through against a simulated printer, with time moved on by hand. The
 * printer and the location are shared by both tests, so the setup before each test puts back what
 * the tests change. Results are read where the program leaves them: the status in the store, the
 * toasts among the dispatched actions, and the version in the database.
 */
import { beforeEach, expect, it } from "vitest";
import { LATEST_PRINTER_FIRMWARE } from "../../core/equipment";
import { addToast } from "../../core/toaster/toasts";
import { selectPrinterDeviceBySerial, updatePrinterFirmare } from "../../peripherals/state/printers";
import { setFeatureToggles } from "../../state/featureToggles";
import { query } from "../../testing/location.node";
import { startPrinter } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import { printingTasks } from "../tasks/rootTask";

const printer = await startPrinter();
const { serial, address } = printer.model;
const location = printingLocation();
const { time } = location;

/**
 * A function, so that each use reads the store as it is at that moment. It fails the test at once
 * if the printer is not in there.
 */
const device = () =>
  selectPrinterDeviceBySerial(serial)(location.store.state) ?? expect.fail("Nobody knows the printer");
const update = () => location.store.dispatch(updatePrinterFirmare(device().id, LATEST_PRINTER_FIRMWARE));
const told = () => location.heard(addToast).map(({ toast }) => toast?.content);

beforeEach(async () => {
  // The second test leaves the printer silent, and this setting outlives a test.
  printer.set({ isSilent: false });
  printer.settings.set("appl.name", "V84.20.18Z");
  await location.fill("Printer", [sharedPrinter({ serial, name: "Kitchen line", ipAddress: address })]);
  location.store.dispatch(setFeatureToggles({}));
  location.startDeviceManager();
  location.start(printingTasks);
  // Time for the printer to be found, since update needs its record.
  await time.advance(20_000);
});

it("a printer fetches its firmware, and is ready when it is back with it", async () => {
  update();
  expect(device().printerStatus).toBe("UPDATING_FIRMWARE");
  await time.advance(5000);
  printer.set({ isSilent: true });
  await time.advance(200_000);
  // Silence during an update is expected, so it must neither change the status nor bring a toast.
  expect([device().printerStatus, told()]).toEqual(["UPDATING_FIRMWARE", []]);
  printer.set({ isSilent: false });
  await time.advance(130_000);
  expect(device().printerStatus).toBe("READY");
  expect(told()).toEqual([
    "Kitchen line's firmware has successfully been updated. You may begin printing now.",
  ]);
  expect(await query("SELECT firmware FROM Printer")).toEqual([{ firmware: LATEST_PRINTER_FIRMWARE }]);
});

it("people hear once that an update has failed: it never began, or the printer stays away", async () => {
  const failure = expect.stringContaining("Kitchen line's firmware failed to update.");
  printer.set({ isSilent: true });
  await time.advance(20_000);
  update();
  await time.advance(100_000);
  // Here the command itself could not be delivered, so updateFirmware reports the failure without
  // waiting for the update's time limit.
  expect([device().printerStatus, told()]).toEqual(["CONNECTION_ERROR", [failure]]);

  printer.set({ isSilent: false });
  await time.advance(100_000);
  update();
  await time.advance(5000);
  printer.set({ isSilent: true });
  // A silent printer gives no version, so only the time limit in checkPrinterFirmwareStatus can
  // end this wait, and the step has to go beyond it.
  await time.advance(2_000_000);
  // One failure for each of the two attempts: repeated checks must not tell people again.
  expect([device().printerStatus, told()]).toEqual(["CONNECTION_ERROR", [failure, failure]]);
});

/*
 * Runs the printing tasks with the legacy status checks switched on against a test printer, on a
 * clock that the tests move forward. The tests dispatch what a screen would, let time pass, and
 * then look at the printer's status in the store, at the database and at the actions that were
 * heard.
 */
import { beforeEach, expect, it } from "vitest";
import { LATEST_PRINTER_FIRMWARE } from "../../core/equipment";
import { startDiscovery } from "../../peripherals/state/deviceManager";
import {
  disableAutoPersistentStatusCheck,
  enableAutoPersistentStatusCheck,
  enableStatusCheckAndPrinterDiscovery,
  selectPrinterDeviceBySerial,
  setPersistentStatusCheckState,
  startPersistentStatusCheck,
} from "../../peripherals/state/printers";
import { refreshPrinters } from "../../peripherals/state/printerSetup";
import { setFeatureToggles } from "../../state/featureToggles";
import { query } from "../../testing/location.node";
import { startPrinter } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import { printingTasks } from "../tasks/rootTask";

const printer = await startPrinter();
const { serial, address } = printer.model;
const location = printingLocation();
const { time } = location;

const status = () => selectPrinterDeviceBySerial(serial)(location.store.state)?.printerStatus;
/**
 * A round sets this state to true at its start and to false at its end. Counting only the true
 * ones gives one for each round.
 */
const passes = () => location.heard(setPersistentStatusCheckState).filter(Boolean).length;

// Both tests use the same printer, and each leaves it changed, one without paper and the other
// silent, so it is reset first.
beforeEach(async () => {
  printer.set({ isSilent: false, labelsLeft: Infinity });
  await location.fill("Printer", [sharedPrinter({ serial, name: "Kitchen line", ipAddress: address })]);
  location.store.dispatch(setFeatureToggles({ MOBILE_LEGACY_PRINTER_STATUS_CHECKS: 1 }));
  location.startDeviceManager();
  location.start(printingTasks);
  // Time enough for a round to show up, if one began without being asked for. The first test
  // expects none.
  await time.advance(100_000);
});

it("printers are asked only while a screen wants to know, and tell their firmware then", async () => {
  expect([status(), passes()]).toEqual(["UNKNOWN", 0]);
  location.store.dispatch(enableAutoPersistentStatusCheck());
  await time.advance(15_000);
  expect(status()).toBe("READY");
  expect(await query("SELECT firmware FROM Printer")).toEqual([{ firmware: LATEST_PRINTER_FIRMWARE }]);
  printer.set({ labelsLeft: 0 });
  await time.advance(30_000);
  expect(status()).toBe("PAPER_OUT");
  location.store.dispatch(disableAutoPersistentStatusCheck());
  await time.advance(30_000);
  // Counted only after a pause, so that a round around the moment of switching off doesn't look
  // like a new one.
  const before = passes();
  await time.advance(100_000);
  expect(passes()).toBe(before);
});

it("one that is gone is looked for, without end while somebody sets up printers", async () => {
  printer.set({ isSilent: true });
  location.store.dispatch(startPersistentStatusCheck());
  await time.advance(60_000);
  expect(status()).toBe("CONNECTION_ERROR");
  location.store.dispatch(enableStatusCheckAndPrinterDiscovery());
  await time.advance(60_000);
  // More than one, since a single refresh wouldn't show that the search is repeated.
  expect(location.heard(refreshPrinters).length).toBeGreaterThan(1);
  expect(location.heard(startDiscovery).length).toBeGreaterThan(0);
});

/*
 * Runs the printer mutations in a test location with its own store, device manager and database,
 * and compares what the store shows with what the rows hold. The first test changes printers and
 * then loads them into a second store from the same database. The second follows two printers
 * through set-up, changes of size and stock, and a save that is refused. Time moves only when a
 * test advances it or waits for a promise through `location.time`.
 */
import { expect, it } from "vitest";
import type { State } from "../../core/store/state";
import { commitInBackground as commit } from "../../graphql/client/mutations";
import { addDevice } from "../../peripherals/deviceManager/addDevice";
import { selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { selectPrinterDeviceBySerial } from "../../peripherals/state/printers";
import { rootReducers } from "../../shell/store/rootReducers";
import { deviceAuthResponse } from "../../state/auth/deviceAuth";
import { LOCATION_ID, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { type PrinterValues, printingLocation, sharedPrinter } from "../../testing/printing.node";
import { openStore } from "../../testing/store";
import { printingTasks } from "../tasks/rootTask";
import { addPrintersQuery } from "./loadPrinters";
import { changePrinter, createPrinter, removePrinter, setDefaultPrinter } from "./printerMutations";

const location = printingLocation();

/**
 * Fails the test for an unknown serial number, so callers get a device and need no check of their
 * own.
 */
const find = (serial: string) =>
  selectPrinterDeviceBySerial(serial)(location.store.state) ?? expect.fail(`${serial} is not known`);

/**
 * The tables are filled before the tasks start, because the tasks read them when they load the
 * printers.
 */
const begin = async (printers: readonly PrinterValues[]) => {
  await location.fill("Device", [{ id: idOf("dev"), locationId: LOCATION_ID }]);
  await location.fill("Printer", printers);
  await location.fill("LabelMedia", [{ id: "stock", name: "Freezer", width: 2, height: 1 }]);
  location.startDeviceManager();
  location.start(printingTasks);
  await location.time.advance(5000);
};

/** What people see of the printers that a device has. */
const describePrinters = (state: State) =>
  selectZebraPrinters(state).map(({ serial, printerName, isDefault, labelSize, configuration }) => ({
    serial,
    printerName,
    isDefault,
    labelSize,
    mediaProfile: configuration?.mediaProfile ?? null,
    vertical: configuration?.labelVerticalOffset,
  }));

// Line starts as the default for 2x1 and Pass as that for 3x2. Pass then moves to Line's size,
// becomes the default there and outlives Line, so flags of several printers change on the way.
it("printers are the same after a restart, whatever people did with them", async () => {
  await begin([
    sharedPrinter({ id: idOf("line"), serial: "50J000003", name: "Line", labelSize: "2x1", isDefault: 1 }),
    sharedPrinter({ id: idOf("pass"), serial: "50J000004", name: "Pass", labelSize: "3x2", isDefault: 1 }),
    sharedPrinter({ id: idOf("bar"), serial: "50J000005", name: "Bar", labelSize: "3x2", isDefault: 0 }),
  ]);
  const [line, pass, bar] = ["50J000003", "50J000004", "50J000005"].map(find);
  if (!line || !pass || !bar) return expect.fail("They are not known");
  const steps = [
    () => changePrinter(commit, pass.id, { labelSize: "2x1", mediaProfile: "stock" }),
    () => setDefaultPrinter(commit, pass),
    () => changePrinter(commit, pass.id, { name: "Grill", labelVerticalOffset: -3 }),
    () => removePrinter(commit, line),
  ];
  // The steps are functions, so that each one begins after the one before it has been saved.
  for (const step of steps) await location.time.until(step());
  const shown = describePrinters(location.store.state);
  expect(shown).toMatchObject([
    { printerName: "Grill", isDefault: true, labelSize: "2x1", mediaProfile: "stock", vertical: -3 },
    { printerName: "Bar", labelSize: "3x2" },
  ]);

  // The second store gets nothing but the identity of the device. Whatever it shows of the
  // printers must therefore come from the rows, and `toEqual` compares their order too.
  const restarted = openStore(rootReducers);
  restarted.dispatch(deviceAuthResponse({ deviceId: idOf("dev"), locationId: LOCATION_ID }));
  await location.time.until(restarted.runTask(addPrintersQuery).toPromise());
  expect(describePrinters(restarted.state)).toEqual(shown);
});

it("a printer that is set up or changed is used as it was written, and so is the one that takes its place", async () => {
  await begin([]);
  // The device has to be known first, since `createPrinter` turns a found device into a printer by
  // its id.
  const setUp = async (serial: string) => {
    await location.run(() => addDevice({ serial }, ["USB"]));
    const fields = {
      serial,
      labelSize: "2x1",
      name: `Printer ${serial}`,
      interfaces: ["USB", "WiFi"],
    } as const;
    await location.time.until(createPrinter(commit, find(serial).id, fields));
  };
  await setUp("50J000001");
  await setUp("50J000002");
  expect(find("50J000001")).toMatchObject({
    configuredPrinter: true,
    printerName: "Printer 50J000001",
    configuredInterfaces: ["USB", "WiFi"],
    isDefault: true,
    dpi: 203,
    configuration: { darkness: 20, skipFirmwareUpdate: true },
  });
  // Both were created with `isDefault: true`, but 2x1 already had its default printer.
  expect(find("50J000002").isDefault).toBe(false);

  const { id } = find("50J000001");
  const change = (settings: Parameters<typeof changePrinter>[2]) =>
    location.time.until(changePrinter(commit, id, settings));
  // The first printer leaves 2x1 and becomes the default for 3x2, so the second one moves up for
  // 2x1.
  await change({ labelSize: "3x2" });
  expect(find("50J000001")).toMatchObject({
    isDefault: true,
    labelSize: "3x2",
    configuration: { labelSize: "3x2", darkness: 20 },
  });
  expect(find("50J000002").isDefault).toBe(true);

  await change({ name: "Pass", mediaProfile: "stock" });
  const [row] = await query("SELECT name, labelMediaId FROM Printer WHERE serial = '50J000001'");
  expect(row).toEqual({ name: "Pass", labelMediaId: "stock" });

  // With the row gone the save must fail, while the store still knows the printer.
  await location.fill("Printer", []);
  const refused = changePrinter(commit, id, { name: "Bar", labelSize: "2x1", mediaProfile: null });
  // The expectation is attached before time moves on, so that the rejection has a handler when it
  // comes.
  const outcome = expect(refused).rejects.toThrow("no such printer");
  await location.time.advance(0);
  // The new values were applied before the answer came. The check after the outcome shows that the
  // old ones return.
  expect(location.heard(updateDevice)).toContainEqual({
    id,
    device: { printerName: "Bar", labelSize: "2x1", configuration: { labelSize: "2x1", mediaProfile: null } },
  });
  await location.time.until(outcome);
  expect(find("50J000001")).toMatchObject({
    printerName: "Pass",
    labelSize: "3x2",
    configuration: { labelSize: "3x2", mediaProfile: "stock" },
  });
});

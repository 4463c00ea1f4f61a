/*
 * Runs the automatic set-up of a plugged-in printer against a simulated printer and a test
 * location with its own store, database and clock. The printer and location are started once and
 * shared by the tests, while beforeEach fills the tables anew. A test calls begin, plugs the
 * printer in, lets the clock advance until the store or the Printer table shows the outcome, and
 * pulls the printer out at the end.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { dbManager } from "../../database";
import { interfaces } from "../../peripherals/interfaces/interfaces";
import { startDiscovery } from "../../peripherals/state/deviceManager";
import { removePrinter, selectPrinterDeviceBySerial } from "../../peripherals/state/printers";
import { LOCATION_ID, query } from "../../testing/location.node";
import { plugIn } from "../../testing/nearby.node";
import { idOf } from "../../testing/people";
import { startPrinter } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import { printingTasks } from "../tasks/rootTask";

const printer = await startPrinter({ dpi: 300 });
const { serial } = printer.model;
const location = printingLocation();
const { time } = location;

const rows = () => query("SELECT active, labelSize, dpi FROM Printer ORDER BY active");
const find = () =>
  selectPrinterDeviceBySerial(serial)(location.store.state) ?? expect.fail("Nobody knows it");
const search = async () => {
  location.store.dispatch(startDiscovery(2000, ["USB"]));
  await time.advance(20_000);
};
/**
 * The store is checked only when it notifies its subscribers, so call this before the change that
 * makes the printer usable. A device that isn't known yet counts as not configured, and the wait
 * goes on.
 */
const becomesUsable = () =>
  time.until(
    new Promise<void>((resolve) => {
      const stop = location.store.subscribe(() => {
        if (!selectPrinterDeviceBySerial(serial)(location.store.state)?.configuredPrinter) return;
        stop();
        resolve();
      });
    }),
  );
const begin = async () => {
  location.startDeviceManager({ USB: interfaces.USB });
  location.start(printingTasks);
  await time.advance(5000);
};

beforeEach(async () => {
  await location.fill("Device", [{ id: idOf("dev"), locationId: LOCATION_ID }]);
  await location.fill("Printer", []);
  await location.fill("DeviceHasPrinter", []);
  await location.fill("DateCodeTemplate", []);
});

describe("a printer that is plugged in", () => {
  it("can print at once, on the labels of the location, and has one row", async () => {
    await location.fill("DateCodeTemplate", [{ id: "wide", active: 1, width: 3, height: 2 }]);
    await begin();
    const pull = plugIn(printer);
    location.store.dispatch(startDiscovery(2000, ["USB"]));
    await becomesUsable();
    // Finding the same printer a second time must not add a second row.
    await search();
    expect(find()).toMatchObject({ configuredPrinter: true, labelSize: "3x2", dpi: 300, isDefault: true });
    expect(await rows()).toEqual([{ active: 1, labelSize: "3x2", dpi: 300 }]);
    pull();
  });

  it("stays away once people have removed it, until they plug it in again", async () => {
    await begin();
    const pull = plugIn(printer);
    await becomesUsable();
    const { id } = find();
    // An inactive row for this serial number remains. A search wants a printer with no row at all,
    // so it adds nothing, whereas plugging in only needs every row to be inactive.
    await dbManager.runWriteQuery("UPDATE Printer SET active = 0");
    location.store.dispatch(removePrinter(id));
    await search();
    expect(find().configuredPrinter).toBe(false);
    expect(await rows()).toHaveLength(1);

    pull();
    const pullAgain = plugIn(printer);
    await becomesUsable();
    expect(await rows()).toMatchObject([{ active: 0 }, { active: 1 }]);
    pullAgain();
  });

  it("is left to people where another device has it", async () => {
    await location.fill("Printer", [sharedPrinter({ serial, isShared: 0 })]);
    await begin();
    const pull = plugIn(printer);
    // Nothing is expected to happen, so there is no change to wait for and a fixed time has to
    // pass.
    await time.advance(20_000);
    expect([find().configuredPrinter, await rows()]).toMatchObject([undefined, [{ active: 1 }]]);
    pull();
  });
});

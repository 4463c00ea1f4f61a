/*
 * Checks that what this device notes about a printer doesn't keep out a label size set at another
 * device, with the sync tasks running against a server. Each test adds the printer to the store,
 * notes a print, a failure or a new address, and then lets the other device change the size. The
 * time of a print waits in memory until the next sync, while a failure goes into the row at once,
 * so the two tests expect the new size at different moments.
 */
import type { Saga } from "redux-saga";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { takeAction } from "../../core/store/bridge";
import { nowInSeconds } from "../../core/time";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { addDevice, ipAddressChanged } from "../../peripherals/state/deviceManager";
import { syncDownDone, syncUpDone } from "../../state/syncInfo";
import { writeLiveUpdates } from "../../sync/live/SyncConnection";
import { syncTasks } from "../../sync/tasks/rootTask";
import { driveClock } from "../../testing/clock";
import { connectDevice } from "../../testing/connectDevice.node";
import { labelNamed } from "../../testing/labels";
import { type RunningLocation, startLocation } from "../../testing/runningLocation.node";
import { updateIpAddressInDb } from "../printers/changePrinters";
import { printTask } from "../tasks/printJobs";
import { handlePrintJobSucceeded, logTimeToFailure } from "./printRecords";

const time = driveClock();
let location: RunningLocation;
beforeEach(async () => {
  location = await startLocation();
  await location.download();
  await location.write.executeSql([["DELETE FROM DirtyEvent"]]);
  // Listens before the tasks start, or the action could pass before anybody waits for it.
  const isReady = takeAction(syncDownDone);
  location.start(syncTasks);
  location.start(printTask);
  await isReady;
  // By then it has looked for changes from before.
  await time.advance(5000);
});
afterEach(() => location.stop());

const label = labelNamed("soup");
const print = (printer: PrinterDevice) =>
  handlePrintJobSucceeded({
    id: "job",
    numberToPrint: 1,
    jobs: [{ label, printer }],
    labels: [label],
    location: { location: { id: location.locationId } },
    printer,
    log: () => undefined,
  });

const read = () => location.write.getRepository("Printer").findOne({ where: { name: "Kitchen line" } });
/**
 * The `databaseId` ties the device in the store to its row: without it, neither a print nor a
 * failure would be noted for the database. `createTime` must not be 0, or `logTimeToFailure`
 * returns before it notes anything.
 */
const addPrinter = async (): Promise<PrinterDevice & { readonly databaseId: string }> => {
  const { id: databaseId = "", serial = "" } = (await read()) ?? {};
  const device = { id: "printer", typeIds: {}, interfaces: [], connected: [] };
  const printer = { ...device, databaseId, serial, createTime: 1 };
  location.dispatch(addDevice(printer));
  return printer;
};
const readAtServer = (id: string) => {
  const [row = {}] = location.server.database().query("SELECT * FROM Printer WHERE id = ?", id);
  return row;
};
/** Puts other labels into the printer at another device, of which this one hears over the live line. */
const changeSizeElsewhere = async (id: string) => {
  const other = await connectDevice(location.server.address);
  await other.syncUp("Printer", { id, syncedTime: nowInSeconds(), labelSize: "3x2" });
  const row = readAtServer(id);
  const live = { table: "Printer", keys: Object.keys(row), rows: [Object.values(row)] };
  await writeLiveUpdates(location.write, [live], nowInSeconds());
};
const sync = async () => {
  const isSent = takeAction(syncUpDone);
  await time.advance(20_000);
  await isSent;
  await time.advance(2000);
};

test("a device on which people print all the time knows a printer's new label size at once, and tells of the last print", async () => {
  const printer = await addPrinter();
  const lastSuccessfulPrint = nowInSeconds();
  await location.run(() => print(printer));
  await changeSizeElsewhere(printer.databaseId);
  // No sync has run since the print, whose time is only in `lastPrints` so far. The row has
  // nothing unsent and takes the size over at once.
  expect(await read()).toMatchObject({ labelSize: "3x2" });

  await sync();
  const expected = { labelSize: "3x2", lastSuccessfulPrint };
  expect(readAtServer(printer.databaseId)).toMatchObject(expected);
  await vi.waitFor(async () => expect(await read()).toMatchObject(expected));
});

test.each<[what: string, note: (printer: PrinterDevice) => ReturnType<Saga>]>([
  ["has failed", ({ id }) => logTimeToFailure(id, {})],
  ["was found elsewhere", (printer) => updateIpAddressInDb(ipAddressChanged(printer, "10.0.0.7"))],
])("the new label size of a printer that %s is known soon, and what was noted stays", async (_what, note) => {
  const printer = await addPrinter();
  await location.run(() => note(printer));
  // `noted` is the row without the two fields that the notes change. It must look the same right
  // after the live update, so the new size waits until the sync has sent what was noted here.
  const { lastFailedPrint, ipAddress, ...noted } = (await read()) ?? {};
  await changeSizeElsewhere(printer.databaseId);
  expect(await read()).toMatchObject(noted);

  await sync();
  await vi.waitFor(async () =>
    expect(await read()).toMatchObject({ labelSize: "3x2", lastFailedPrint, ipAddress }),
  );
});

/*
 * Runs three separate copies of the printing program against one simulated printer and checks that
 * no label is lost without notice. Twenty jobs are spread over the devices, the printer then
 * suffers one of 21 accidents, and later it is mended. Each device has a store and module state of
 * its own, while printer, clock and network are shared. Jobs told as printed must be among the
 * labels that came out, and after a retry of the failed ones every label must be there.
 */
import { beforeEach, expect, it, vi } from "vitest";
import * as system from "../../platform/clock/system";
import * as sockets from "../../platform/sockets/index.node";
import * as traffic from "../../platform/traffic";
import { labelToImage } from "../../rendering/labelToImage";
import { labelNamed } from "../../testing/labels";
import { LOCATION_ID } from "../../testing/location.node";
import { startPrinter } from "../../testing/printer.node";
import type { PrintLabel } from "./PrintObject";

const printer = await startPrinter();
const { serial, address } = printer.model;

// Each device has its modules to itself, as a process of its own would. Time and the network are the same for all.
vi.doMock("../../platform/clock/system", () => system);
vi.doMock("../../platform/sockets/index.node", () => sockets);
vi.doMock("../../platform/traffic", () => traffic);

const startDevice = async () => {
  // Empties the module cache, so the imports below build new instances for this device. The mocks
  // stay registered and hand back the modules loaded at the top. The imports must be dynamic and
  // come after this line, or the devices would share state.
  vi.resetModules();
  const { printingLocation, sharedPrinter } = await import("../../testing/printing.node");
  const { printingTasks } = await import("../tasks/rootTask");
  const { selectPrinterDeviceBySerial } = await import("../../peripherals/state/printers");
  const { addToPrintQueue } = await import("./addToPrintQueue");
  const { finishedPrint, retryAllJobs, sendJobError } = await import("../state/printerQueue");
  const drawing = await import("../../rendering/labelToImage");
  // Its fonts and libraries are read from real files, for which no clock of a test waits.
  await drawing.labelToImage({ label: labelNamed("soup"), dpi: 203 });
  const location = printingLocation();
  // Registers one hook per device, so three run before every accident and each fills its own
  // location with the same printer.
  beforeEach(async () => {
    await location.fill("Printer", [sharedPrinter({ serial, ipAddress: address, name: "Kitchen line" })]);
    location.startDeviceManager();
    location.start(printingTasks);
  });
  return {
    time: location.time,
    print(label: PrintLabel) {
      const device = selectPrinterDeviceBySerial(serial)(location.store.state);
      if (!device) throw new Error("Nobody knows the printer");
      location.store.dispatch(
        addToPrintQueue({
          id: label.name,
          numberToPrint: 1,
          jobs: [{ label, printer: device }],
          labels: [label],
          location: { location: { id: LOCATION_ID } },
          printer: device,
          log: () => undefined,
        }),
      );
    },
    retry: () => location.store.dispatch(retryAllJobs()),
    /** Of these jobs, in the order in which it was told. */
    printed: () => location.heard(finishedPrint).map(({ id }) => id),
    // A job's id is its label's name, which makes these lists comparable with JOBS.
    failed: () => location.heard(sendJobError).map(({ id }) => id),
  };
};
/**
 * Started one after another, since each start empties the module cache that the others' imports
 * use.
 */
const devices = [await startDevice(), await startDevice(), await startDevice()];
// Of three that stop time, the last one moves it.
const time = devices[2]?.time ?? expect.fail();

const JOBS = Array.from({ length: 20 }, (_, at) => `label ${at + 1}`);
/**
 * Finds the name of a label by its picture. The key is the base64 text after the comma of the data
 * URL, the same form into which the test brings the printer's pictures.
 */
const pictures = new Map<string, string>();
for (const name of JOBS) {
  const { png = "" } = await labelToImage({ label: labelNamed(name), dpi: 203 });
  pictures.set(png.split(",")[1] ?? "", name);
}

/** What happens, and what ends it. */
const ACCIDENTS: Readonly<Record<string, readonly [happen: () => void, mend: () => void]>> = {
  "is switched off": [() => printer.set({ isSilent: true }), () => printer.set({ isSilent: false })],
  "runs out of paper": [() => printer.set({ labelsLeft: 2 }), () => printer.set({ labelsLeft: Infinity })],
  "has its lid opened": [() => printer.set({ isLidOpen: true }), () => printer.set({ isLidOpen: false })],
  "is paused": [() => printer.set({ isPaused: true }), () => printer.set({ isPaused: false })],
  restarts: [() => printer.restart(), () => undefined],
  ...Object.fromEntries(
    Array.from({ length: 16 }, (_, at) => [
      `loses a line after ${at * 50} bytes`,
      [() => printer.cutAfter(at * 50), () => printer.cutAfter(Infinity)] as const,
    ]),
  ),
};

// The generated cases cut the line after 0, 50 and so on up to 750 bytes, so the break falls at
// different points of the transfer.
it.each(Object.entries(ACCIDENTS))(
  "a printer that %s loses no label of twenty jobs from three devices, unless their jobs say so",
  async (_accident, [happen, mend]) => {
    await time.advance(5000);
    // The printer outlives a case, so the labels of the previous one have to go.
    printer.labels.length = 0;
    // The first two devices get seven jobs each, the third gets six.
    JOBS.forEach((name, at) => devices[at % 3]?.print(labelNamed(name)));
    await time.advance(200);
    happen();
    await time.advance(300_000);
    mend();
    await time.advance(10_000);
    // A function, since more labels come out after the retry. A picture that belongs to no job
    // becomes undefined and fails the comparison of sets below.
    const out = () =>
      printer.labels.flatMap((label) => label.pictures.map((png) => pictures.get(png.toString("base64"))));
    const printed = devices.flatMap((device) => device.printed());
    const failed = devices.flatMap((device) => device.failed());
    // Twenty reports that name twenty different jobs mean that each job was told exactly once, as
    // printed or as failed.
    expect(printed.length + failed.length).toBe(JOBS.length);
    expect(new Set([...printed, ...failed])).toEqual(new Set(JOBS));
    // Further labels may be out, since a job can fail after its label was printed.
    expect(out()).toEqual(expect.arrayContaining(printed));

    for (const device of devices) device.retry();
    await time.advance(60_000);
    expect(new Set(out())).toEqual(new Set(JOBS));
    // Nobody can know of a label that the printer had when its line broke.
    expect(out().length - JOBS.length).toBeLessThanOrEqual(3);
    expect(printer.mistakes).toEqual([]);
  },
);

/*
 * Prints a QR code label on a simulated printer, reads the code back from the picture it received
 * and checks which item accepts it. The whole way is covered: the label, its fit to the paper, the
 * printing tasks and the image. It runs once for paper with a width and a height and once for
 * paper with a width alone. Printer and location are shared by both runs.
 */
import { beforeAll, expect, it } from "vitest";
import { takesCode } from "../../../items/takesCode";
import { createLabelPrinting } from "../../../labels/printing/labelPrinting";
import { parseLabelSize } from "../../../peripherals/printers/labelSize";
import { selectPrinterDeviceBySerial } from "../../../peripherals/state/printers";
import { BarcodeFormat } from "../../../platform/camera/types";
import { printingTasks } from "../../../printing/tasks/rootTask";
import { labelToImage } from "../../../rendering/labelToImage";
import { startPrinter } from "../../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../../testing/printing.node";
import { readCodes } from "../../../testing/readCodes.node";
import { createQrCodeLabel } from "./createQrCodeLabel";

const printer = await startPrinter();
const { serial, address } = printer.model;
const location = printingLocation();
const { time } = location;

// Loads the label's fonts before the tests: they are real files, which the tests' fake clock does not wait for.
beforeAll(() => labelToImage({ label: createQrCodeLabel("first", { width: 2 }), dpi: 203 }));

const refuse = () => expect.fail("The label was refused");
/**
 * A refusal of any kind fails the test at once and says so, rather than leaving only a false
 * result to explain.
 */
const refusals = {
  noPrintersConnected: refuse,
  noPrinterForLabelSize: refuse,
  noPaperSize: refuse,
  assignPrinter: refuse,
  printerNotReady: refuse,
  failed: refuse,
};

it.each(["2x1", "2"])(
  "what is printed on %s is taken by its item, and refused by another",
  async (labelSize) => {
    // Labels of the run before would still be here, and there would be two pictures instead of
    // one.
    printer.labels.length = 0;
    await location.fill("Printer", [sharedPrinter({ serial, ipAddress: address, labelSize })]);
    location.startDeviceManager();
    location.start(printingTasks);
    // The manager and the tasks have just been started and run on the tests' clock, so it is moved
    // on before the printer is looked up in the store.
    await time.advance(30_000);
    const { printLabels } = createLabelPrinting({
      store: location.store,
      login: async () => null,
      cloudPrintLabels: async () => ({ success: true }),
      refusals,
    });
    const device = selectPrinterDeviceBySerial(serial)(location.store.state) ?? expect.fail();
    const paper = parseLabelSize(device.labelSize) ?? expect.fail();

    // The slash, hyphen and space in the first code show that such characters survive printing and
    // reading.
    const [cooler, door] = [{ calculatedItemFormula: "WALK-IN COOLER/7" }, { calculatedItemFormula: "DOOR" }];
    const label = createQrCodeLabel(cooler.calculatedItemFormula, paper);
    const request = { labels: [label], count: 1, selectedPrinter: [device], source: "QR_CODES" };
    expect(await time.until(printLabels(request))).toBe(true);
    await time.advance(10_000);

    const pictures = printer.labels.flatMap((printed) => printed.pictures);
    expect(pictures).toHaveLength(1);
    const [data = ""] = await readCodes(`data:image/png;base64,${pictures[0]?.toString("base64")}`);
    const code = { type: BarcodeFormat.QRCode, data };
    // The second item matters as much as the first: a check that accepted any code would give true
    // twice.
    expect([takesCode(cooler, code), takesCode(door, code)]).toEqual([true, false]);
  },
);

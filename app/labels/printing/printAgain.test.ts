import { beforeAll, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { retryAllJobs } from "../../printing/state/printerQueue";
import { printingTasks } from "../../printing/tasks/rootTask";
import { labelToImage } from "../../rendering/labelToImage";
import { RenderContext } from "../../rendering/values/RenderContext";
import { labelWith } from "../../testing/labels";
import { idOf } from "../../testing/people";
import { startPrinter } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import { createLabelPrinting, type LabelPrinting } from "./labelPrinting";

const printer = await startPrinter();
const location = printingLocation();
const { time } = location;

const pint = {
  id: toGlobalId("Label", idOf("pint")),
  name: "Pint",
  template: { id: toGlobalId("LabelTemplate", idOf("template")) },
};
const { template } = labelWith({ price: { type: "Price", price: "=price", currency: "$" } });

let printing: LabelPrinting;
const unexpected = async () => expect.fail("The label was refused");

// Loads the fonts, which come with the first label that is drawn.
beforeAll(() => labelToImage({ label: labelWith({}), dpi: 203 }));

beforeEach(async () => {
  printer.cutAfter(Infinity);
  printer.labels.splice(0);
  const { serial, address } = printer.model;
  await location.fill("Printer", [
    sharedPrinter({ id: idOf(serial), serial, ipAddress: address, isDefault: 1, lastKnownStatus: "ready" }),
  ]);
  const version = { syncedTime: 1 };
  await location.fill("Product", [{ id: idOf("chowder"), name: "Chowder", updateTime: 1, ...version }]);
  await location.fill("ProductVariable", [
    { id: idOf("price"), productId: idOf("chowder"), key: "price", value: "10", ...version },
  ]);
  await location.fill("DateCodeTemplate", [
    {
      id: idOf("template"),
      parentId: idOf("family"),
      width: 2,
      height: 1,
      template: JSON.stringify(template.data),
      templateVars: JSON.stringify(template.templateVars),
      ...version,
    },
  ]);
  await location.fill("DateCode", [
    {
      id: idOf("pint"),
      productName: pint.name,
      productId: idOf("chowder"),
      parentTemplateId: idOf("family"),
      ...version,
    },
  ]);
  printing = createLabelPrinting({
    store: location.store,
    login: async () => null,
    cloudPrintLabels: async () => ({ success: true }),
    refusals: {
      noPrintersConnected: unexpected,
      noPrinterForLabelSize: unexpected,
      noPaperSize: unexpected,
      assignPrinter: unexpected,
      printerNotReady: unexpected,
      failed: () => expect.fail("The label was not printed"),
    },
  });
  location.startDeviceManager();
  location.start(printingTasks);
  await time.advance(30_000);
});

const changed = (table: string) => dbManager.runWriteQuery(`UPDATE ${table} SET syncedTime = 2`);
const entered = new RenderContext([["price", "10"]]);

test.each([
  ["is printed again as it was", undefined, async () => {}, true],
  ["that was changed since isn't printed again", undefined, () => changed("DateCode"), false],
  ["whose template was changed isn't printed again", undefined, () => changed("DateCodeTemplate"), false],
  ["whose product was changed reads it anew", undefined, () => changed("ProductVariable"), true],
  [
    "that was filled in with what its product said isn't printed again once that says something else",
    entered,
    () => changed("ProductVariable"),
    false,
  ],
])("a lost label %s", async (_, renderContext, change, isPrinted) => {
  printer.cutAfter(100);
  const labels = [await printing.fetchLabelDetails(pint)];
  await time.until(printing.printLabels({ labels, renderContext }));
  await time.advance(30_000);
  expect(printer.labels).toEqual([]);
  printer.cutAfter(Infinity);

  await change();
  location.store.dispatch(retryAllJobs());
  await time.advance(10_000);
  expect(printer.labels).toHaveLength(isPrinted ? 1 : 0);
  const refused = { message: expect.stringMatching(/^Somebody else has changed this/) };
  expect(Object.values(location.store.state.printerQueue.queue)).toMatchObject([isPrinted ? {} : refused]);
});

/*
 * Prints labels through `createLabelPrinting` on a test printer and location database, breaks off
 * the printing, and checks what a retry still brings out. The tests share one printer, store and
 * clock, which is moved by hand. `beforeEach` refills the tables and builds `printing` anew, and a
 * test then limits the printer with `cutAfter`, prints, changes rows and dispatches
 * `retryAllJobs`. Results are read from the printer's labels, the print queue, the on-hand counts
 * and the records in `DateCodeLabel`.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { retryAllJobs } from "../../printing/state/printerQueue";
import { printingTasks } from "../../printing/tasks/rootTask";
import { labelToImage } from "../../rendering/labelToImage";
import { RenderContext } from "../../rendering/values/RenderContext";
import { labelWith } from "../../testing/labels";
import { insert, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { startPrinter } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import { createLabelPrinting, type LabelPrinting } from "./labelPrinting";

const printer = await startPrinter();
const location = printingLocation();
const { time } = location;

const SIZES = ["Pint", "Quart", "Gallon"];
/**
 * Reads `printing` when called, so it works only after `beforeEach` has assigned it. The result
 * keeps the order of `names`, and the tests rely on that order to know which labels came out
 * before the cut.
 */
const details = (names: readonly string[]) =>
  Promise.all(
    names.map((name) =>
      printing.fetchLabelDetails({
        id: toGlobalId("Label", idOf(name)),
        name,
        template: { id: toGlobalId("LabelTemplate", idOf("template")) },
      }),
    ),
  );
/**
 * The price is a formula over the product's variable `price`, so a change to `ProductVariable` can
 * change what the label says without touching the label's own row.
 */
const { template } = labelWith({ price: { type: "Price", price: "=price", currency: "$" } });

let printing: LabelPrinting;
/**
 * A refusal rejects here, `printLabels` catches that and calls `failed`, which throws in turn. A
 * refused label therefore fails the test instead of just giving false.
 */
const unexpected = async () => expect.fail("The label was refused");

// Loads the fonts, which come with the first label that is drawn.
beforeAll(() => labelToImage({ label: labelWith({}), dpi: 203 }));

beforeEach(async () => {
  // The printer outlives each test, so the limit and the labels left by the previous one have to
  // go first.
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
  await location.fill(
    "DateCode",
    SIZES.map((name) => ({
      id: idOf(name),
      productName: name,
      productId: idOf("chowder"),
      parentTemplateId: idOf("family"),
      ...version,
    })),
  );
  await location.fill("DateCodeLabel", []);
  // The rows go in by the order of `SIZES`, which `onHand` reads back by rowid: its three numbers
  // stand for Pint, Quart and Gallon.
  await location.fill(
    "DateCodeOnHand",
    SIZES.map((name) => ({ dateCodeId: idOf(name), unitsOnHand: 1 })),
  );
  printing = createLabelPrinting({
    store: location.store,
    // Null means a cancelled login. With nobody signed in, a template that requires one would make
    // `printLabels` give false without calling any refusal.
    login: async () => null,
    // This is called even when no label goes to another device, and its success is needed for
    // `printLabels` to give true.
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

/**
 * Returns a function because the table of `test.each` is built before `beforeEach` has filled the
 * database. Without a condition it changes each row of the table; a caller can append a WHERE
 * clause to `values`.
 */
const change = (table: string, values: string) => () =>
  dbManager.runWriteQuery(`UPDATE ${table} SET ${values}`);
const entered = new RenderContext([["price", "10"]]);
const REFUSAL = "Somebody else has changed this meanwhile. Please look at how it is now.";
const onHand = async () =>
  (await query("SELECT unitsOnHand FROM DateCodeOnHand ORDER BY rowid")).map((row) => row.unitsOnHand);
const queue = () => Object.values(location.store.state.printerQueue.queue);

/**
 * Raises only the times of the rows from 1 to 2 and leaves their contents alone, so a retry must
 * not take this for a change.
 */
const sendAgain = async () => {
  for (const table of ["DateCode", "DateCodeTemplate", "Product", "ProductVariable"])
    await change(table, "syncedTime = 2, updateTime = 2")();
};
/**
 * The new row shares its `parentId` with the label's template and so competes with it: with
 * `active: 0` it must be ignored, with `active: 1` and a `createTime` it counts as a change.
 */
const addTemplate = (more: object) => () =>
  insert("DateCodeTemplate", [{ id: idOf("other"), parentId: idOf("family"), template: "{}", ...more }]);

test.each([
  ["is printed again as it was", undefined, async () => {}, true],
  ["whose rows have only come again is printed", entered, sendAgain, true],
  ["of which an old template has come again is printed", undefined, addTemplate({ active: 0 }), true],
  ["that was changed since isn't printed again", undefined, change("DateCode", "templateVars = '[]'"), false],
  ["that was withdrawn isn't printed again", undefined, change("DateCode", "active = 0"), false],
  [
    "whose template was changed isn't printed again",
    undefined,
    addTemplate({ active: 1, createTime: 2 }),
    false,
  ],
  ["whose product was changed reads it anew", undefined, change("ProductVariable", "value = '11'"), true],
  [
    "that was filled in with what its product said isn't printed again once that says something else",
    entered,
    change("ProductVariable", "value = '11'"),
    false,
  ],
])("a lost label %s", async (_, renderContext, happen, isPrinted) => {
  printer.cutAfter(100);
  const labels = await details(["Pint"]);
  await time.until(printing.printLabels({ labels, renderContext }));
  await time.advance(30_000);
  expect(printer.labels).toEqual([]);
  printer.cutAfter(Infinity);

  await happen();
  location.store.dispatch(retryAllJobs());
  await time.advance(10_000);
  expect(printer.labels).toHaveLength(isPrinted ? 1 : 0);
  // An empty object matches whatever job is there, so for a printed label this only checks that
  // one job is still in the queue.
  expect(queue()).toMatchObject([isPrinted ? {} : { message: REFUSAL }]);
  expect(await onHand(), "only label prep counts").toEqual([1, 1, 1]);
});

test("a changed label holds back no other one of its print, whose food then counts, and is named", async () => {
  // The printer has both copies of the first label, and one of each other.
  printer.cutAfter(6000);
  const print = { labels: await details(SIZES), count: 2, isCollated: true, countsAsOnHand: true };
  await time.until(printing.printLabels(print));
  await time.advance(30_000);
  expect(printer.labels).toHaveLength(4);
  // Collated copies come out as Pint, Quart, Gallon, Pint. Only Pint has both copies, so it alone
  // counts: 1 + 2 = 3.
  expect(await onHand()).toEqual([3, 1, 1]);

  await change("DateCodeOnHand", `unitsOnHand = 5 WHERE dateCodeId = '${idOf("Gallon")}'`)();
  await change("DateCode", `productName = 'Cup' WHERE productName IN ('Pint', 'Quart')`)();
  // The first retry prints the missing Gallon, which makes 5 labels and 5 + 2 = 7 on hand. The
  // second must change nothing, and must not add another toast about Quart.
  for (let tries = 0; tries < 2; tries += 1) {
    location.store.dispatch(retryAllJobs());
    await time.advance(10_000);
    expect(printer.labels).toHaveLength(5);
    expect(await onHand()).toEqual([3, 1, 7]);
  }
  // A label gets one record however many copies it has, and Quart gets none as its second copy was
  // withheld.
  const printed = await query("SELECT dateCodeId FROM DateCodeLabel ORDER BY rowid");
  expect(printed.map(({ dateCodeId }) => dateCodeId)).toEqual([idOf("Pint"), idOf("Gallon")]);
  expect(queue()).toMatchObject([
    { message: "", payload: { jobs: [{ label: { name: "Pint" } }, { label: { name: "Gallon" } }] } },
    { message: REFUSAL, payload: { jobs: [{ label: { name: "Quart" } }] } },
  ]);
  expect(location.store.state.toaster.toastList).toMatchObject([
    { content: `Quart could not be printed. ${REFUSAL}` },
  ]);
});

test("food whose labels are printed anew comes out and counts once, also when somebody then retries what has failed", async () => {
  // The printer has the first label.
  printer.cutAfter(2000);
  await time.until(printing.printLabels({ labels: await details(SIZES), countsAsOnHand: true }));
  await time.advance(30_000);
  expect(await onHand()).toEqual([2, 1, 1]);

  // The new print takes Quart over from the broken-off job, so the retry brings out only Gallon:
  // three labels in all, and each food goes from 1 to 2.
  await time.until(printing.printLabels({ labels: await details(["Quart"]), countsAsOnHand: true }));
  await time.advance(10_000);
  location.store.dispatch(retryAllJobs());
  await time.advance(10_000);
  expect(printer.labels).toHaveLength(3);
  expect(await onHand()).toEqual([2, 2, 2]);

  // The printer has the first of them, which then has a record, though nothing of its job is left to print.
  await dbManager.runWriteQuery("DELETE FROM DateCodeLabel");
  printer.cutAfter(2000);
  await time.until(printing.printLabels({ labels: await details(SIZES), countsAsOnHand: true }));
  await time.advance(30_000);
  await time.until(printing.printLabels({ labels: await details(SIZES.slice(1)), countsAsOnHand: true }));
  await time.advance(60_000);
  expect(queue()).toEqual([]);
  expect(await query("SELECT dateCodeId FROM DateCodeLabel")).toHaveLength(3);
});

test("food that was printed with other entries is still there to be tried again", async () => {
  const print = async (allergens: string) => {
    const renderContext = new RenderContext([["Contains", allergens]]);
    const labels = await details(["Pint"]);
    await time.until(printing.printLabels({ labels, renderContext, countsAsOnHand: true }));
    await time.advance(60_000);
  };
  for (const allergens of ["milk", "eggs"]) {
    printer.cutAfter(100);
    await print(allergens);
  }
  await print("eggs");
  // The later print of eggs replaces the lost one with the same entries. The job for milk stays,
  // and the retry prints it as the second label.
  expect(queue()).toHaveLength(1);
  location.store.dispatch(retryAllJobs());
  await time.advance(10_000);
  expect(printer.labels).toHaveLength(2);
});

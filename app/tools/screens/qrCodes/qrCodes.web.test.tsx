/*
 * Runs the QR code screen in a browser with a test store and set answers to its query. Each test
 * calls open first, which draws the screen, signs in an admin and adds the printers. Nothing is
 * really printed: the labels are read from the submitToQueue actions that the store recorded. Most
 * states are also checked for flaws in both themes.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { darkTheme, lightTheme } from "../../../components";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { updateDevice } from "../../../peripherals/state/deviceManager";
import { submitToQueue } from "../../../printing/state/printerQueue";
import { failing } from "../../../testing/answers";
import { findFlaws } from "../../../testing/findFlaws";
import { ana, asManager } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { QrCodeContainerWithProvider } from "./QrCodeContainer";

/**
 * Ready, configured and with a label size, so the screen selects it by itself. Tests change single
 * fields to take it out of the list.
 */
const line: PrinterDevice = {
  id: "line",
  serial: "50J1",
  printerName: "Kitchen line",
  typeIds: { ZEBRA: "50J1" },
  interfaces: ["USB"],
  connected: ["USB"],
  configuredPrinter: true,
  labelSize: "2x1",
  printerStatus: "READY",
};
const admin = asManager(ana);
/**
 * The item without a code comes first on purpose, so that choosing simply the first item would be
 * noticed.
 */
const items = [
  { id: "blank", text: "Anything", calculatedItemFormula: null },
  { id: "cooler", text: "Cooler", calculatedItemFormula: "COOLER" },
  { id: "door", text: "Door", calculatedItemFormula: "DOOR" },
];

const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * The name matches parts of words too, so the "Printer" row is found as well. The button at the
 * bottom is the last one.
 */
const print = button("Print").last();
const code = page.getByRole("img", { name: "QR code" });

/**
 * Set by open and read by the helpers, so none of them can be used before it.
 */
let screen: TestScreen;
const open = (itemTemplates: unknown, printers: readonly PrinterDevice[] = [line]) => {
  screen = drawScreen(<QrCodeContainerWithProvider />, {
    path: "/tools/qrCodes",
    answers: { itemTemplates },
  });
  screen.signIn(admin);
  for (const printer of printers) screen.store.dispatch(updateDevice(printer.id, printer));
};
const choose = async (row: RegExp, name: string) => {
  await button(row).click();
  await page.getByRole("radio", { name }).click();
  // Waits until the drawer has gone, so that the next click meets the screen and not the dialog.
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
};
/** Texts and sizes of the labels that were sent to printers. */
const printed = () =>
  screen.store.actions
    .filter(submitToQueue.match)
    .flatMap(({ payload }) => payload.labels.map(({ template }) => template));

const expectNoFlaws = async () => {
  // The light theme comes last and stays on for the rest of the test.
  for (const theme of [darkTheme, lightTheme]) {
    screen.show(theme);
    expect(await findFlaws(document.body)).toEqual([]);
  }
};

test("the first code and printer are chosen at once, and each press prints a label", async () => {
  open(items);
  await expect.element(code).toBeVisible();
  await expectNoFlaws();
  await print.click();
  await expect
    .poll(printed)
    .toMatchObject([{ width: 2, height: 1, templateVars: { qr: { input: "COOLER" } } }]);
  await choose(/QR Codes/, "Door");
  await print.click();
  // The list holds every label since the start. The empty object stands for the first one, which
  // was checked above.
  await expect.poll(printed).toMatchObject([{}, { templateVars: { qr: { input: "DOOR" } } }]);
});

test("an item without a code has nothing to print", async () => {
  open(items);
  await choose(/QR Codes/, "Anything");
  await expect.element(print).toBeDisabled();
  await expect.element(page.getByText(/takes any code/)).toBeVisible();
  await expectNoFlaws();
});

// The selection is an id, so the item keeps its place when its code becomes "NEW", while the id of
// a printer that is no longer configured matches nothing.
test("a code that was changed meanwhile is printed as it is now, and a printer that has gone not at all", async () => {
  open(items);
  await expect.element(code).toBeVisible();
  screen.answers.itemTemplates = [{ ...items[1], calculatedItemFormula: "NEW" }];
  // The new answer counts only once the rows are reported as changed and the query runs again.
  await screen.changeRows();
  await print.click();
  await expect.poll(printed).toMatchObject([{ templateVars: { qr: { input: "NEW" } } }]);
  screen.store.dispatch(updateDevice(line.id, { configuredPrinter: false }));
  await expect.element(page.getByText("Choose a printer")).toBeVisible();
  await expect.element(print).toBeDisabled();
});

// In the second case the printer is in the store, but without a label size it is treated as if
// there were none.
test.each([
  ["codes", [], [line], /no QR code item types/],
  ["printers", items, [{ ...line, labelSize: undefined }], /no configured printers/],
])("says that there are no %s", async (_what, found, printers, text) => {
  open(found, printers);
  await expect.element(page.getByText(text)).toBeVisible();
  await expect.element(print).toBeDisabled();
  await expectNoFlaws();
});

test("without a printer, the way leads to where they are set up", async () => {
  open(items, []);
  await button("Go to Settings").click();
  expect(screen.store.history.location.pathname).toBe("/settings/printerSetup");
});

test("is for device admins alone, and doesn't take a failure for an empty list", async () => {
  open(failing("The database is gone"));
  await expect.element(button("Retry")).toBeVisible();
  // Signing out takes away the admin flag, and the effect in QrCodeContainer then goes up to the
  // tools.
  screen.signOut();
  await expect.poll(() => screen.store.history.location.pathname).toBe("/tools");
});

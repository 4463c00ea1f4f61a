/*
 * Runs the printer settings in a real browser and checks them from the outside, by roles and
 * visible texts. Each test starts with a fresh screen, a signed-in person and two printers in the
 * store, then opens the pop-up at a path. Results are read in three places: the page, the commands
 * among the dispatched actions, and the recorded writes. No printer answers, so a test that needs
 * a new status puts it into the store itself.
 */
import { takeEvery } from "typed-redux-saga";
import { beforeEach, describe, expect, onTestFinished, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { darkTheme, lightTheme, PromisePortal } from "../../../components";
import type { PortalResult } from "../../../components/portal/host";
import { nowInSeconds } from "../../../core/time";
import { setTranslationTable } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { updateDevice } from "../../../peripherals/state/deviceManager";
import { hydrateData } from "../../../peripherals/state/printerLabelSizes";
import { setCloudPrinters, updatePrinter } from "../../../peripherals/state/printers";
import { getPrinterReportFailed } from "../../../peripherals/state/printerSettings";
import { failing } from "../../../testing/answers";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { getTabPath, type Tab } from "./paths";
import { PrinterSettingsModal } from "./PrinterSettingsModal";

/**
 * The exact name matters where one label begins another: "3" must not also find "3 x 2".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const tab = (name: string) => page.getByRole("tab", { name });

const line: PrinterDevice = {
  id: "line",
  serial: "50J1",
  printerName: "Kitchen line",
  model: "ZD421",
  typeIds: { ZEBRA: "50J1" },
  interfaces: ["USB"],
  connected: ["USB"],
  configuredPrinter: true,
  databaseId: "row-1",
  labelSize: "2x1",
  printerStatus: "READY",
  configuration: { labelSize: "2x1", labelOrientation: "Normal" },
};
/**
 * Shares its status, label size and connection with `line`, so the tests tell the two apart by
 * name and id.
 */
const pass: PrinterDevice = {
  ...line,
  id: "pass",
  serial: "50J2",
  printerName: "Pass",
  typeIds: { ZEBRA: "50J2" },
};

let screen: TestScreen;
/**
 * Settles when the pop-up ends. `open` stores it without waiting, since a test has to go on
 * working while the settings are open.
 */
let closed: Promise<PortalResult>;
const open = (printerId = "", name: Tab = "status") =>
  void (closed = PromisePortal.showPortalAsync(PrinterSettingsModal, {
    initialPath: getTabPath(printerId, name),
  }));
/**
 * Changes the device in the store directly, without a write. Tests use it to play what a printer
 * reports.
 */
const change = (id: string, device: Partial<PrinterDevice>) =>
  screen.store.dispatch(updateDevice(id, device));
/**
 * The types of the printer commands in the order they were dispatched; other actions are left out.
 */
const told = () =>
  screen.store.actions.flatMap((action) =>
    action.type === "SEND_PRINTER_COMMAND"
      ? [(action as unknown as { readonly payload: { readonly commandType: string } }).payload.commandType]
      : [],
  );
/**
 * What was sent to be stored, in order. Comparing the whole list also proves that nothing else was
 * written.
 */
const written = () => screen.writes.map(({ input }) => input);

beforeEach(() => {
  screen = drawScreen(null);
  screen.signIn();
  for (const printer of [line, pass]) change(printer.id, printer);
  // The task of the printers, without a printer.
  screen.store.runTask(function* () {
    // Puts a saved change into the device state. Without this the page would go on showing the old
    // values after a save.
    yield* takeEvery(updatePrinter, ({ payload }) => void change(payload.id, payload.printer));
  });
});

test("leads from the connection to the network test, and back", async () => {
  open(line.id, "connection");
  await button("Printer Network Test").click();
  // The search for the button stays inside the dialog, because the settings around it may have a
  // "Close" of their own.
  await page
    .getByRole("dialog", { name: "Printer Network Test" })
    .getByRole("button", { name: "Close" })
    .click();
  await expect.element(tab("Connection")).toHaveAttribute("aria-selected", "true");
});

test("forgets its network only when somebody says so", async () => {
  open(line.id, "connection");
  const question = page.getByRole("dialog", { name: "Confirm network reset." });
  await button("Reset network settings").click();
  // A press in the corner, outside the question, must not answer it: the question's own button is
  // still there to be pressed next.
  await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  await question.getByRole("button", { name: "Close" }).click();
  await expect.element(question).not.toBeInTheDocument();
  // Neither the press outside nor closing has sent a command. The second round, with "Continue",
  // sends exactly one.
  expect(told()).toEqual([]);
  await button("Reset network settings").click();
  await button("Continue").click();
  expect(told()).toEqual(["^XA^JUN^JUS^XZ"]);
});

test("follows its printers, and closes with the last one", async () => {
  // No printer has this id, and the settings still open with a printer that exists.
  open("gone");
  await expect.element(page.getByRole("heading", { name: "Ready to print" })).toBeVisible();
  await tab("Connection").click();
  // From another tab, Escape leads back to the status and doesn't close the settings.
  await userEvent.keyboard("{Escape}");
  await expect.element(tab("Status")).toHaveAttribute("aria-selected", "true");
  // The shown printer leaves the list, so the page moves on to the one that remains. When that one
  // goes as well, the pop-up ends by itself, and not as cancelled.
  change(line.id, { configuredPrinter: false });
  await expect.element(page.getByText("Pass is ready to print.")).toBeVisible();
  change(pass.id, { configuredPrinter: false });
  expect(await closed).toEqual({ cancelled: false });
});

test.for([
  [1280, 800],
  [390, 844],
] as const)("can be read and pressed on a screen of %d x %d, in the dark too", async ([width, height]) => {
  await page.viewport(width, height);
  // A paused printer and one without paper bring warnings onto the page, so their colours are
  // examined as well.
  change(line.id, { printerStatus: "PRINTER_PAUSED" });
  screen.store.dispatch(setCloudPrinters([{ id: "cloud", name: "Bakery", lastKnownStatus: "PAPER_OUT" }]));
  open();
  // Two themes with four tabs make eight examinations for each screen size.
  for (const theme of [lightTheme, darkTheme]) {
    screen.show(theme);
    for (const name of ["Status", "Connection", "Labels", "Advanced"]) {
      await tab(name).click();
      // Waits until the tab is open; otherwise the examination could still see the one before. The
      // name given to the expectation below tells which tab has failed.
      await expect.element(tab(name)).toHaveAttribute("aria-selected", "true");
      expect(await findFlaws(document.body), name).toEqual([]);
    }
  }
});

test("long names of its parts are whole on a small phone", async () => {
  await page.viewport(360, 780);
  open();
  // Registered before the table is replaced, so the translations are reset even when an
  // expectation below fails.
  onTestFinished(() => setTranslationTable("en", {}));
  setTranslationTable("ru", { Connection: "Подключение", Labels: "Этикетки", Advanced: "Дополнительно" });
  // Text that is cut off is wider than its box, which makes scrollWidth larger than clientWidth.
  const isWhole = (name: string) => {
    const { scrollWidth, clientWidth } = tab(name).getByText(name).element();
    return scrollWidth <= clientWidth;
  };
  // Until it has heard how small the screen is, the page is still that of a tablet.
  await expect.poll(() => ["Подключение", "Дополнительно"].map(isWhole)).toEqual([true, true]);
});

test("all printers are there to choose from, whichever is shown first", async () => {
  await page.viewport(1280, 800);
  open(pass.id);
  // The printer that was asked for is marked as current, and the other one stays in the list
  // beside it.
  await expect.element(button("Pass, Ready to print")).toHaveAttribute("aria-current", "true");
  await expect.element(button("Kitchen line, Ready to print")).toBeVisible();
});

describe("a printer", () => {
  test("is paused, goes on, and is called otherwise", async () => {
    open(line.id);
    await button("Pause printing").click();
    // The button has only sent a command. The page offers to resume once the printer's status says
    // that it is paused.
    change(line.id, { printerStatus: "PRINTER_PAUSED" });
    await expect.element(button("Test connection")).toBeDisabled();
    await button("Resume printing").click();
    expect(told()).toEqual(["~PP", "~PS"]);
    await button("Rename Printer").click();
    // The spaces around the name are there to be removed: "Grill" is what gets written.
    await page.getByRole("textbox", { name: "Printer name" }).fill("  Grill ");
    // Signing out in the middle of typing must not lose the name. Escape then asks first, and
    // "Keep editing" leads back to a text that can still be saved.
    screen.signOut();
    await userEvent.keyboard("{Escape}");
    await button("Keep editing").click();
    await button("Save").click();
    await expect.element(page.getByText(/^Grill is paused/)).toBeVisible();
    expect(written()).toMatchObject([{ name: "Grill", isActive: true }]);
  });

  test("keeps its name, and what was typed, when the new one cannot be stored", async () => {
    open(line.id);
    await button("Rename Printer").click();
    // Makes the next writes fail, until the answer is deleted below.
    screen.answers.updatePrinter = failing("disk full");
    const field = page.getByRole("textbox", { name: "Printer name" });
    await field.fill("Grill");
    await button("Save").click();
    await expect.element(page.getByText(/^The printer's settings could not be saved/)).toBeVisible();
    // The field is still open with the new name, so the same "Save" works as soon as storing does.
    await expect.element(field).toHaveValue("Grill");
    delete screen.answers.updatePrinter;
    await button("Save").click();
    await expect.element(page.getByText(/^Grill is ready/)).toBeVisible();

    screen.answers.updatePrinter = failing("disk full");
    await button("Rename Printer").click();
    await field.fill("Oven");
    await button("Save").click();
    await expect.element(page.getByText("Try again")).toBeVisible();
    await userEvent.keyboard("{Escape}");
    // Discarding the new name must take the message about the failed save away too.
    await button("Discard").click();
    await expect.element(page.getByText("Try again")).not.toBeInTheDocument();
  });

  test("of another device is only looked at", async () => {
    // One hour ago, in seconds, so the page has an age to show for the status.
    const lastStatusCheckTimestamp = nowInSeconds() - 3600;
    const device = { id: "tablet", name: "Tablet 2" };
    const cloud = {
      id: "cloud",
      name: "Bakery",
      lastKnownStatus: "READY",
      lastStatusCheckTimestamp,
      device,
    } as const;
    screen.store.dispatch(setCloudPrinters([cloud]));
    open("cloud");
    await expect
      .element(page.getByText(/controlled by "Tablet 2"\.\s+Status updated .+ ago\./))
      .toBeVisible();
    // A printer that another device controls can't be tested from here, and pausing isn't even
    // offered.
    await expect.element(button("Test connection")).toBeDisabled();
    await expect.element(button("Pause printing")).not.toBeInTheDocument();
    await tab("Labels").click();
    await expect.element(page.getByText("Reversed")).toBeVisible();
  });

  test("tells support what it is set to, or that it does not", async () => {
    open(line.id, "advanced");
    await button("Printer report").click();
    // Plays the failure as an action, since no printer is there to stay silent.
    screen.store.dispatch(getPrinterReportFailed(["silent"]));
    await expect.element(page.getByText("Failed to load the printer report")).toBeVisible();
  });

  test("is moved only to a port that exists", async () => {
    open(line.id, "advanced");
    const port = page.getByRole("textbox", { name: "Port" });
    // A function, so that it reads the actions anew at each expectation.
    const ports = () => screen.store.actions.filter(({ type }) => type === "UPDATE_PRINTER_PORT");
    // Above 65535, so leaving the field shows the message and brings back 9100, the port of a
    // printer that has none set.
    await port.fill("99999");
    await userEvent.tab();
    await expect.element(page.getByText("A port is a number from 1 to 65535.")).toBeVisible();
    await expect.element(port).toHaveValue("9100");
    await port.fill("91");
    // Clearing and then leaving is no change: the earlier port returns, and neither 91 nor an
    // empty text is dispatched.
    await button("Clear Port").click();
    await userEvent.tab();
    await expect.element(port).toHaveValue("9100");
    await port.fill("91");
    // With 91 half typed, signing out and changing tabs must not save it. The list of port actions
    // is still empty after these three attempts.
    screen.signOut();
    await tab("Status").click();
    await tab("Advanced").click();
    await expect.element(port).toHaveValue("9100");
    expect(ports()).toEqual([]);
    await port.fill("61");
    // Takes back what was typed, and leaves the settings open.
    await userEvent.keyboard("{Escape}");
    await expect.element(port).toHaveValue("9100");
    await port.fill("6101");
    // Enter confirms the text, and this is the one port that reaches the store.
    await userEvent.keyboard("{Enter}");
    expect(ports()).toMatchObject([{ payload: { id: line.id, port: "6101" } }]);
  });
});

describe("the labels of a printer", () => {
  const size = { label: "3x2", virtual: 1, width: 3, height: 2, labelCount: 1 } as const;
  const stock = { id: "stock", label: "Freezer", virtual: 0, width: 2, height: 1, labelCount: 0 } as const;

  test("are of a stock, or of a size that somebody types", async () => {
    screen.store.dispatch(hydrateData({ "3x2": size, stock }));
    open(line.id, "labels");
    await button("2 x 1").click();
    await page.getByRole("radio", { name: /Freezer/ }).click();
    // More than one button can have this name; the last is the one that comes latest in the
    // document.
    await button("Run calibration").last().click();
    await expect.element(button("Freezer (2 x 1)")).toBeVisible();
    expect(told()).toEqual(["CALIBRATE"]);

    await button("Freezer (2 x 1)").click();
    await page.getByRole("radio", { name: "Custom" }).click();
    const width = page.getByRole("textbox", { name: "Width in inches" });
    await width.fill("2,2");
    await width.fill("2.2.1");
    // One step down from 2.2 is 1.2, so the text with two points has not spoiled the number.
    await button("Less: Width in inches").click();
    await expect.element(width).toHaveValue("1.2");
    await button("Save").click();
    await button("Not now").click();
    await expect.element(button("1.2 x 1")).toBeVisible();
    // The stock is 2 wide and 1 high, which gives "2x1"; the typed width gives "1.2x1".
    expect(written()).toMatchObject([{ labelSize: "2x1" }, { labelSize: "1.2x1" }]);
    // A typed size belongs to no stock, so the earlier choice of one has to be taken back.
    expect(screen.store.state.deviceManager.devices.line?.configuration?.mediaProfile).toBeNull();
  });

  test("are cut by the printer or not", async () => {
    // Both entries are now 3 wide, and the stock of 3 x 1 comes first. Returning from continuous
    // feed must still find 3 x 2, the size that was set before.
    screen.store.dispatch(hydrateData({ stock: { ...stock, width: 3 }, "3x2": size }));
    change(line.id, { configuration: { cutterInstalled: true, labelSize: "3x2" } });
    open(line.id, "labels");
    await expect.element(button("Run calibration")).not.toBeInTheDocument();
    await button("Continuous feed").click();
    // Continuous material has no fixed height, so the width stands alone.
    await expect.element(button("3")).toBeVisible();
    await button("Die-cut labels").click();
    await expect.element(button("3 x 2")).toBeVisible();
    await expect.poll(told).toHaveLength(4);
    // A dot doesn't match a line break, so the four values must stand on successive lines in
    // exactly this order.
    expect(told().join("")).toMatch(/"D"\n.*"no motion"\n.*"T"\n.*"feed"\n/);
  });

  test("are printed where people want it", async () => {
    open(line.id, "labels");
    await button("Manual").click();
    await button("Up").click();
    await button("Left").click();
    await button("Save").click();
    await expect.element(button("vertical 1 horizontal -1")).toBeVisible();
    // Turning the label leaves the stored offset at 1 and shows it as -1, since up and down change
    // places. The horizontal offset keeps its sign.
    await button("Reversed").click();
    await button("vertical -1 horizontal -1").click();
    // One step down on the reversed label goes from -1 to -2 on the page, which is stored as 2.
    await button("Down").click();
    await button("Save").click();
    await expect.element(button("vertical -2 horizontal -1")).toBeVisible();
    // Going back to automatic writes 0 for both offsets.
    await button("Automatic").click();
    await expect.element(button("Automatic")).toHaveAttribute("aria-pressed", "true");
    expect(written()).toMatchObject([
      { labelVerticalOffset: 1, labelHorizontalOffset: -1 },
      { labelOrientation: "Inverted", labelVerticalOffset: 1 },
      { labelVerticalOffset: 2, labelHorizontalOffset: -1 },
      { labelVerticalOffset: 0, labelHorizontalOffset: 0 },
    ]);
  });
});

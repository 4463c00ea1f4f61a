/*
 * Checks in a real browser the windows that tell people about printer trouble: why a printer takes
 * no labels, which print jobs failed, and which printer to use instead. Each test draws a screen
 * with its own store, opens a window through the portal or by dispatching an error, and taps
 * through it as a person would. The outcome is read from the popup's answer, from the dispatched
 * actions and state, or from the recorded writes. A popup's promise is kept while the test taps,
 * since it settles only when the window is answered.
 */
import { beforeEach, describe, expect, test } from "vitest";
import { page } from "vitest/browser";
import { Button, PromisePortal } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { updateDevice } from "../../peripherals/state/deviceManager";
import {
  openErrorModal,
  printError,
  removeJob,
  retryJob,
  sendJobError,
  submitToQueue,
} from "../../printing/state/printerQueue";
import { PrintErrors } from "../../shell/frame/PrintErrors";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { failing } from "../../testing/answers";
import { printJobOf } from "../../testing/labels";
import { drawScreen } from "../../testing/screen";
import { recoverCalibration } from "../explainPrinterStatus";
import { useOpenPrinterSettings } from "../useOpenPrinterSettings";
import { AssignPrinterModal } from "./printFlow/AssignPrinterModal";
import { NoPrintersConnectedModal } from "./printFlow/NoPrintersConnectedModal";
import { PrinterStatusModal } from "./status/PrinterStatusModal";

/**
 * The exact match matters: "Recover" would otherwise also find "Recover sensor calibration".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * The texts show `printerName`, while `id` and `serial` differ so that a test can tell which of
 * them was used. Tests copy this printer and change what they need.
 */
const printer: PrinterDevice = {
  id: "dev-1",
  name: "50J1",
  serial: "50J1",
  printerName: "Kitchen line",
  model: "ZT111",
  typeIds: { ZEBRA: "50J1" },
  interfaces: ["USB"],
  connected: ["USB"],
  configuredPrinter: true,
  databaseId: "row-1",
  labelSize: "2x1",
  configuration: { labelSize: "2x1", mediaProfile: "old" },
};

describe("a printer that takes no labels", () => {
  // `void` keeps the hook from returning a value, as vitest would take a returned function for a
  // clean-up.
  beforeEach(() => void drawScreen(null));
  const show = (printerStatus: PrinterStatus, model = "ZT111") =>
    PromisePortal.showPortalAsync(PrinterStatusModal, { printerStatus, printer: { ...printer, model } });

  // With the model written as "zt111" no state offers the recovery, whereas "ZT111" offers it for
  // RIBBON_OUT in a test below. Each round closes its window before the next opens, or the text
  // would be found twice.
  test("is explained in whatever state it is", async () => {
    for (const status of Object.values(PrinterStatus)) {
      const answer = show(status, "zt111");
      await expect.element(page.getByText(/Kitchen line/)).toBeVisible();
      await expect.element(button("Recover sensor calibration")).not.toBeInTheDocument();
      await button("Close").click();
      expect(await answer).toEqual({ cancelled: true });
    }
  });

  // `refusedLabels` puts a sentence about the lost label before the usual explanation.
  test("has not printed what somebody tapped", async () => {
    void PromisePortal.showPortalAsync(PrinterStatusModal, {
      printerStatus: "PAPER_OUT",
      printer,
      refusedLabels: 1,
    });
    await expect.element(page.getByText(/^This label was not printed\. Kitchen line has no/)).toBeVisible();
  });

  // The window does not recover anything itself; its answer tells the caller to start.
  test("may have a sensor that sees no labels", async () => {
    const answer = show("RIBBON_OUT");
    await expect.element(page.getByText(/close the lid\. If the problem persists, try/)).toBeVisible();
    await button("Recover sensor calibration").click();
    expect(await answer).toEqual({ cancelled: false, data: { startRecovery: true } });
  });

  // The first window is already answered, without data, when the guide is used. The guide
  // therefore has to stay open on its own.
  test("has a guide that stays when it does not answer", async () => {
    const answer = show("CONNECTION_ERROR");
    await expect.element(button("Recover sensor calibration")).not.toBeInTheDocument();
    await button("Troubleshoot").click();
    expect(await answer).toEqual({ cancelled: false });
    await button("Wi-Fi").click();
    await expect.element(page.getByRole("heading", { name: "For Wi-Fi Printing" })).toBeVisible();
    await expect.element(page.getByText("Step 5: Contact support")).toBeVisible();
  });
});

test("the sensors are given their first values only for labels with a length", async () => {
  const { store } = drawScreen(null);
  // The resolution is given because the expected command depends on it.
  const recover = (labelSize: string) =>
    recoverCalibration({ ...printer, dpi: 300, configuration: { labelSize } });
  // The size "2" has a width but no length, so there is only an explanation to dismiss and no way
  // to go on.
  void recover("2");
  await expect.element(page.getByText(/needs to know how long the labels are/)).toBeVisible();
  await expect.element(button("Recover")).not.toBeInTheDocument();
  await button("OK").click();
  // At 300 dpi a length of 1.255 inches is 376.5 dots, which the command below carries as 0376, in
  // four digits and without the half.
  const recovery = recover("2x1.255");
  await button("Recover").click();
  // The command is looked for only after the recovery has run to its end.
  await recovery;
  await expect.element(page.getByText(/^Printer recovery started/)).toBeVisible();
  expect(store.actions.at(-1)).toMatchObject({
    payload: {
      printerId: printer.id,
      commandType: '^XA^SS117,254,002,0376,152,128,050,050,128^JUS^XZ! U1 do "device.reset" ""\n',
      options: { force: true },
    },
  });
});

test("whatever a printer refused is told on any screen, each time", async () => {
  const { store } = drawScreen(<PrintErrors />);
  // The job has to be in the queue before its error arrives, and the window is opened by an action
  // of its own.
  store.dispatch(submitToQueue(printJobOf("job", printer.id, "Soup")));
  store.dispatch(sendJobError("job", "Out of labels. (Kitchen line)", "PAPER_OUT"));
  store.dispatch(openErrorModal());
  await expect.element(page.getByText("Out of labels. (Kitchen line)")).toBeVisible();
  await button("Show details").click();
  await expect.element(page.getByText("PAPER_OUT")).toBeVisible();
  await button("Try again").click();
  // Polled, because the store may change a moment after the tap.
  await expect.poll(() => store.state.printerQueue.isErrorModalVisible).toBe(false);
  expect(store.actions).toContainEqual(retryJob("job"));
  // This error belongs to no job, so its window is dismissed with "OK". It also shows that a
  // window opens again after an earlier one was closed.
  store.dispatch(printError(undefined, "Printer not found.", "PRINTER_UNAVAILABLE"));
  store.dispatch(openErrorModal());
  await expect.element(page.getByText("Printer not found.")).toBeVisible();
  await button("OK").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("each label that has failed has its window, one after the other", async () => {
  const { store } = drawScreen(<PrintErrors />);
  // Puts a job into the queue, lets it fail and asks for the window, as a real failure would. The
  // job's name is also in the message, which tells the windows apart.
  const fail = (job: string) => {
    store.dispatch(submitToQueue(printJobOf(job, printer.id, job)));
    store.dispatch(sendJobError(job, `No labels left for ${job}.`, "PAPER_OUT", "line", printer.id));
    store.dispatch(openErrorModal());
  };
  const textOf = (job: string) => page.getByText(`No labels left for ${job}.`);
  // The printer has to be in the store with its status, as the settings opened further down
  // explain it from there.
  store.dispatch(updateDevice(printer.id, { ...printer, printerStatus: "PAPER_OUT" }));
  // All five fail before the first window is answered. Soup is retried, rice is closed, cake leads
  // to the settings, flan is removed while it waits, and pie is retried last.
  for (const job of ["soup", "rice", "cake", "flan", "pie"]) fail(job);
  await button("Try again").click();
  await expect.element(textOf("rice")).toBeVisible();
  await expect.element(textOf("soup")).not.toBeInTheDocument();
  await button("Close").click();
  await expect.element(textOf("cake")).toBeVisible();
  await button("Printer settings").click();
  await expect.element(page.getByText(/^Kitchen line has no labels left/)).toBeVisible();
  await expect.element(textOf("cake")).not.toBeInTheDocument();
  // The next failure waits while the settings are open, instead of covering them.
  await expect.element(textOf("flan")).not.toBeInTheDocument();
  // A job that has left the queue gets no window, so pie follows cake directly.
  store.dispatch(removeJob("flan"));
  await button("Close").click();
  await expect.element(textOf("pie")).toBeVisible();
  await button("Try again").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // `match` picks the retry actions, whose payload is the job. Closing a window or going to the
  // settings must not retry anything.
  const tried = store.actions.filter(retryJob.match).map(({ payload }) => payload);
  expect(tried).toEqual(["soup", "pie"]);
});

test("a failure leads to its printer, in the settings if they are open already", async () => {
  // The function comes from a hook, so a component is needed to get hold of it.
  const OpenSettings = () => {
    const openPrinterSettings = useOpenPrinterSettings();
    return <Button onPress={() => void openPrinterSettings("pass")}>Pass</Button>;
  };
  const { store } = drawScreen(
    <>
      <OpenSettings />
      <PrintErrors />
    </>,
  );
  // Two printers that differ only in id and name, so the text on the screen proves whose settings
  // are shown.
  for (const id of ["pass", "line"])
    store.dispatch(updateDevice(id, { ...printer, id, printerName: id, printerStatus: "PAPER_OUT" }));
  await button("Pass").click();
  await expect.element(page.getByText(/^pass has no labels left/)).toBeVisible();
  store.dispatch(printError(undefined, "Out of labels.", "PAPER_OUT", "line", "line"));
  store.dispatch(openErrorModal());
  await button("Printer settings").click();
  await expect.element(page.getByText(/^line has no labels left/)).toBeVisible();
  // Closing once is enough to reach the bare screen again: the open settings moved to the other
  // printer, and no second window was laid over them.
  await button("Close").click();
  await expect.element(button("Pass")).toBeVisible();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

describe("before a print", () => {
  test("people hear that there is no printer", async () => {
    const { store } = drawScreen(null);
    const answer = PromisePortal.showPortalAsync(NoPrintersConnectedModal);
    await button("Go to settings").click();
    await answer;
    expect(store.history.location.pathname).toBe("/settings/printerSetup");
  });

  test("the way to the printers leaves a label alone that somebody is filling in", async () => {
    const { store } = drawScreen(null, { path: "/labels" });
    store.dispatch(updateDevice(printer.id, printer));
    // Stands for the work in progress that must survive the detour.
    PromisePortal.showPortal(() => <DialogBox title="Weigh it first">{null}</DialogBox>);
    void PromisePortal.showPortalAsync(PrinterStatusModal, { printerStatus: "CONNECTION_ERROR", printer });
    await button("Connections").click();
    await expect
      .element(page.getByRole("tab", { name: "Connection" }))
      .toHaveAttribute("aria-selected", "true");
    await button("Close").click();
    await expect.element(page.getByRole("dialog", { name: "Weigh it first" })).toBeVisible();
    // The connections were shown without leaving the page, so the dialog underneath is still
    // there.
    expect(store.history.location.pathname).toBe("/labels");
  });

  // The last column is the number of printers offered. By size alone, the silent one and "Pass"
  // both hold 2x1; with the profile "prep" only "Pass" is left. "Counter" holds 3x2 and is offered
  // in neither case.
  test.each([
    ["one of several printers for", undefined, 2],
    ["the only printer with the stock of", { id: "prep" }, 1],
  ])("%s the labels is chosen, and stays as it is", async (_, mediaProfile, offered) => {
    const { store, writes } = drawScreen(null);
    const silent: PrinterDevice = { ...printer, printerStatus: "CONNECTION_ERROR" };
    // Keeps the size 2x1 from the copied printer, but its whole configuration is replaced, so only
    // the new profile remains there.
    const pass = {
      ...printer,
      id: "dev-2",
      serial: "50J2",
      printerName: "Pass",
      configuration: { mediaProfile: "prep" },
    };
    const other = { ...printer, id: "dev-3", printerName: "Counter", labelSize: "3x2" };
    const answer = PromisePortal.showPortalAsync(AssignPrinterModal, {
      labelSize: "2x1",
      mediaProfile,
      printers: [silent, pass, other],
    });
    await expect.element(page.getByText(/^Several printers have 2x1 labels/)).toBeVisible();
    expect(page.getByRole("radio").elements()).toHaveLength(offered);
    // The silent printer is still offered where it fits, with its trouble in its name: once in the
    // first case, not at all in the second.
    const isToldOf = page.getByRole("radio", { name: "Kitchen line, Printer not found" }).elements();
    expect(isToldOf).toHaveLength(offered - 1);
    await page.getByRole("radio", { name: "Pass" }).click();
    await button("Save").click();
    expect(await answer).toEqual({ cancelled: false, data: "dev-2" });
    // The answer names the device by id, while the preference is kept by label size and lists
    // serials.
    expect(selectDevicePreferences(store.state).printers.chosen).toEqual({ "2x1": ["50J2"] });
    // Choosing a printer is a matter of this device's preferences; the printer's own record is not
    // written.
    expect(writes).toEqual([]);
  });

  test("a printer is chosen only until the default one answers again", async () => {
    const { store } = drawScreen(null);
    // Being the default is what makes this case differ from the one above: the choice is meant to
    // last only while this printer is silent.
    const silent: PrinterDevice = { ...printer, isDefault: true, printerStatus: "CONNECTION_ERROR" };
    store.dispatch(updateDevice(silent.id, silent));
    const pass = { ...printer, id: "dev-2", serial: "50J2", printerName: "Pass" };
    const answer = PromisePortal.showPortalAsync(AssignPrinterModal, {
      labelSize: "2x1",
      printers: [silent, pass],
    });
    await page.getByRole("radio", { name: "Pass" }).click();
    await button("Save").click();
    await answer;
    // A function, so that each call reads the state as it is then.
    const standIns = () => store.state.deviceManager.devices[silent.id]?.standIns;
    // The replacement is noted on the silent printer itself, and the lasting preferences stay
    // empty.
    expect([standIns(), selectDevicePreferences(store.state).printers.chosen]).toEqual([["dev-2"], {}]);
    store.dispatch(updateDevice(silent.id, { printerStatus: "PAPER_OUT" }));
    expect(standIns()).toBeUndefined();
  });

  test("a printer is given the labels, and keeps its own when that fails", async () => {
    const { store, answers, writes } = drawScreen(null);
    store.dispatch(updateDevice(printer.id, printer));
    // Makes the write fail, so that the message about it can be checked.
    answers.updatePrinter = failing("disk full");
    // Neither printer holds 3x2, so one has to be given that size. The second has no name at all
    // and is listed by its id.
    const answer = PromisePortal.showPortalAsync(AssignPrinterModal, {
      labelSize: "3x2",
      printers: [printer, { id: "dev-2", typeIds: {}, interfaces: [], connected: [] }],
    });
    await expect.element(page.getByRole("radio", { name: "dev-2" })).toBeVisible();
    // Nothing is chosen in advance, so there is nothing to save yet.
    await expect.element(button("Save")).toBeDisabled();
    await page.getByRole("radio", { name: "Kitchen line, Has 2x1 labels now" }).click();
    await button("Save").click();
    await answer;
    await expect.element(page.getByText(/could not be saved/)).toBeVisible();
    expect(writes).toMatchObject([{ name: "updatePrinter", input: { labelSize: "3x2", isActive: true } }]);
    // The old profile has to be cleared along with the size, or the printer would still name stock
    // that it no longer holds.
    const configuration = { labelSize: "3x2", mediaProfile: null };
    // Only the first change is looked at: it already carries the new size and the cleared profile,
    // although the write fails.
    const changes = store.actions.filter(({ type }) => type === "UPDATE_PRINTER");
    expect(changes[0]).toMatchObject({
      payload: { id: printer.id, printer: { labelSize: "3x2", configuration } },
    });
  });
});

/*
 * Runs print requests from other devices against a store, a database and a clock that the test
 * controls. Each test fills in a template and a label, puts printers straight into the store, and
 * then moves time on until the request has its outcome. What is checked is the error code for the
 * asking device together with what is left in the print queue.
 */
import { expect, it } from "vitest";
import { dispatchAction, getState, takeAction } from "../../core/store/bridge";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { defaultPreferences } from "../../state/settings/preferences";
import { idOf } from "../../testing/people";
import { printingLocation } from "../../testing/printing.node";
import { rememberChoice } from "../printers/usualPrinter";
import { selectPrintersWithPrintJobsInQueue, selectPrintJobsInQueue } from "../state/printJobs";
import { executePrintCommand } from "./executePrintCommand";

const location = printingLocation();

// Nothing finishes the job here, so waitForJob runs through its 60,000 ms and gives up without an
// error from the printer.
it("of a label that still waits for its turn nobody can tell whether it will come out", async () => {
  const [id, template] = [idOf("soup"), idOf("template")];
  await location.fill("DateCodeTemplate", [
    { id: template, parentId: template, active: 1, width: 2, height: 1, template: "{}" },
  ]);
  await location.fill("DateCode", [{ id, parentTemplateId: template, productName: "Soup" }]);
  // The size has to match the template's width 2 and height 1, because printers are looked up by
  // the text "2x1".
  const printer = {
    configuredPrinter: true,
    isDefault: true,
    labelSize: "2x1",
    printerStatus: "READY",
  } as const;
  location.store.dispatch(updateDevice("kitchen", printer));

  const actions = { dispatchAction, getState, takeAction, navigateTo: () => {} };
  const outcome = await location.time.until(executePrintCommand({ labelIds: [id] }, actions));
  // Giving up ends the wait but doesn't take the job out of the queue, so the label may still be
  // printed later. That is why the code is "not confirmed" and not a plain error.
  expect(selectPrintJobsInQueue(location.store.state)).toBe(1);
  expect(outcome.errorCode).toBe("CLOUD_PRINTING_NOT_CONFIRMED");
});

it("of a label that was withdrawn since is refused", async () => {
  const [id, template] = [idOf("oysters"), idOf("template")];
  await location.fill("DateCodeTemplate", [{ id: template, parentId: template, width: 2, height: 1 }]);
  // An inactive label drops out of the query, so 0 labels are found for 1 id. The lengths differ,
  // and the request fails before a printer is looked for.
  await location.fill("DateCode", [{ id, parentTemplateId: template, active: 0 }]);
  const actions = { dispatchAction, getState, takeAction, navigateTo: () => {} };
  const outcome = await location.time.until(executePrintCommand({ labelIds: [id] }, actions));
  expect(outcome.errorCode).toBe("CLOUD_PRINTING_ERROR");
  expect(selectPrintJobsInQueue(location.store.state)).toBe(0);
});

it("comes out at the printer that people here have chosen, and is refused where they would have to choose one", async () => {
  const [id, template] = [idOf("soup"), idOf("template")];
  await location.fill("DateCodeTemplate", [{ id: template, parentId: template, width: 2, height: 1 }]);
  await location.fill("DateCode", [{ id, parentTemplateId: template }]);
  // Two ready printers of the same size and no default: there is nobody to ask at a remote
  // request, so no printer is chosen.
  const printer = { configuredPrinter: true, labelSize: "2x1", printerStatus: "READY" } as const;
  for (const serial of ["kitchen", "counter"])
    location.store.dispatch(updateDevice(serial, { ...printer, serial }));
  const actions = { dispatchAction, getState, takeAction, navigateTo: () => {} };
  const ask = () => location.time.until(executePrintCommand({ labelIds: [id] }, actions));
  expect((await ask()).errorCode).toBe("CLOUD_PRINTING_PRINTER_NOT_READY");
  location.store.dispatch(rememberChoice("2x1", "counter", defaultPreferences));
  // The outcome doesn't matter here, just the queue. The refused first request had added nothing,
  // so "counter" stands alone.
  await ask();
  expect(selectPrintersWithPrintJobsInQueue(location.store.state)).toEqual(["counter"]);
});

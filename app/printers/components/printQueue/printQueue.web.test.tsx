/*
 * Runs the drawer against a real store and checks what people see after each dispatched action.
 * The first test is one long story: its steps build on the state left by those before, so their
 * order matters. It takes jobs through pending, failed, retried, done, held up and missing, and
 * ends with an empty queue. The second covers the print times.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../../components";
import { addDevice, updateDevice } from "../../../peripherals/state/deviceManager";
import {
  finishedPrint,
  noteMissingLabels,
  noteWaitingLabels,
  sendJobError,
  submitToQueue,
} from "../../../printing/state/printerQueue";
import { printJobOf } from "../../../testing/labels";
import { drawScreen } from "../../../testing/screen";
import { PrintQueueDrawer } from "./PrintQueueDrawer";

/**
 * The exact match keeps a longer name that contains this one from being found. It gives a locator,
 * which looks for the button anew at each use.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

test("the queue of a printer shows its jobs, and its buttons mean the whole queue", async () => {
  const { store } = drawScreen(null);
  // A job with two labels, to show that the row joins their names with a comma.
  const soup = printJobOf("soup", "line", "Soup", "Broth");
  store.dispatch(submitToQueue(soup));
  store.dispatch(submitToQueue(printJobOf("rice", "line", "Rice")));
  // Belongs to another printer, so the drawer must hide it, yet its buttons must still reach it.
  store.dispatch(submitToQueue(printJobOf("cake", "pass", "Cake")));
  store.dispatch(sendJobError("rice", "Out of labels.", "PAPER_OUT"));
  store.dispatch(sendJobError("cake", "Lid open.", "PRINTER_LID_OPEN"));
  PromisePortal.showPortal(PrintQueueDrawer, { printerId: "line" });
  await expect.element(page.getByText("Soup, Broth")).toBeVisible();
  await expect.element(page.getByText("3:05 PM | Pending")).toBeVisible();
  await expect.element(page.getByText("Out of labels.")).toBeVisible();
  await expect.element(page.getByText("Cake")).not.toBeInTheDocument();

  await button("Retry all").click();
  await expect.element(button("Remove from the queue")).not.toBeInTheDocument();
  // The hidden job was retried as well, which the screen can't show.
  expect(store.state.printerQueue.queue.cake?.status).toBe("PRINT_JOB_QUEUED");
  // Fails again so that there is exactly one remove button to click.
  store.dispatch(sendJobError("rice", "Out of labels.", "PAPER_OUT"));
  await button("Remove from the queue").click();
  await expect.element(page.getByText("Rice")).not.toBeInTheDocument();
  store.dispatch(finishedPrint({ id: "soup" }));
  await expect.element(page.getByText(/Done/)).toBeVisible();
  // An open lid by itself changes nothing: the job is held up only once labels are known to wait,
  // as the next step reports.
  store.dispatch(addDevice({ ...soup.printer, printerStatus: "PRINTER_LID_OPEN" }));
  await expect.element(page.getByText(/Done/)).toBeVisible();
  store.dispatch(noteWaitingLabels({ soup: 1 }));
  await expect.element(page.getByText(/Waiting in the printer/)).toBeVisible();
  // The printer may never come back.
  await expect.element(button("Remove from the queue")).toBeVisible();
  store.dispatch(updateDevice(soup.printer.id, { printerStatus: "READY" }));
  await expect.element(page.getByText(/Printing/)).toBeVisible();
  // No labels wait any more, but some are reported missing, so the finished job turns into a
  // failed one.
  store.dispatch(noteWaitingLabels({ soup: 0 }));
  store.dispatch(noteMissingLabels("soup", "These labels may be missing: Soup."));
  await expect.element(page.getByText(/Failed/)).toBeVisible();
  await expect.element(button("Remove from the queue")).toBeVisible();
  await button("clear all").click();
  await expect.element(page.getByText("Nothing in queue.")).toBeVisible();
  await expect.element(button("Retry all")).not.toBeInTheDocument();
  // Empty for the other printer's job too.
  expect(store.state.printerQueue.queue).toEqual({});
});

test("it can tell how long prints took, and what drew them", async () => {
  const { store } = drawScreen(null);
  const job = printJobOf("soup", "line", "Soup");
  store.dispatch(submitToQueue(job));
  // The time shown is the span from start to transferEnd: 1250 - 1000 = 250 ms.
  store.dispatch(finishedPrint({ ...job, profiler: { start: 1000, transferEnd: 1250 } }));
  PromisePortal.showPortal(PrintQueueDrawer, { showPrintTimes: true });
  await expect.element(page.getByText("Rasterizer: inkvel")).toBeVisible();
  await expect.element(page.getByText("250 ms")).toBeVisible();
});

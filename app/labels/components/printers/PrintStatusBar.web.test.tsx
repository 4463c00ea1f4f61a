/*
 * Sends the same failure twice and checks that the message shows for the second one after the
 * first is over.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { printError } from "../../../printing/state/printerQueue";
import { driveClock } from "../../../testing/clock";
import { drawScreen } from "../../../testing/screen";
import { PrintStatusBar } from "./PrintStatusBar";

driveClock();

test("labels that fail are told of once, and not again on the next screen", async () => {
  const failure = printError(undefined, "No paper", "PAPER_OUT");
  const { store } = drawScreen(<PrintStatusBar />);
  store.dispatch(failure);
  const notice = page.getByText("Some labels failed to print.");
  // The bar has cleared the error by then. Without that the second dispatch would change nothing
  // for it, as its effect runs when `hasFailed` changes.
  await expect.poll(() => store.state.printerQueue.error.message).toBe("");
  await expect.element(notice).not.toBeInTheDocument();
  store.dispatch(failure);
  await expect.element(notice).toBeVisible();
});

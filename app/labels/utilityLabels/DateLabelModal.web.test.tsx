/*
 * Opens the date drawer in a browser, moves the clock to the next day and prints, to check that an
 * unchosen date follows the clock on the screen and on the label.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { driveClock } from "../../testing/clock";
import { drawScreen } from "../../testing/screen";
import type { PrintRequest } from "../printing/PrintRequest";
import { DateLabelModal } from "./DateLabelModal";

const time = driveClock();

test("a date that nobody has chosen is that of the print, as it is shown", async () => {
  const printLabels = vi.fn<(request: PrintRequest) => Promise<boolean>>(async () => true);
  drawScreen(null);
  void PromisePortal.showPortalAsync(DateLabelModal, { printLabels });
  await expect.element(page.getByText("Wednesday, March 11th 2026, 9:30 am")).toBeVisible();
  // Jumps to another day, and the following 20 seconds let the timers notice. At 6:00:20 the row
  // still reads 6:00.
  time.set(new Date(2026, 2, 12, 6, 0).getTime());
  await time.advance(20_000);
  await expect.element(page.getByText("Thursday, March 12th 2026, 6:00 am")).toBeVisible();
  await page.getByRole("button", { name: "Print", exact: true }).click();
  // Polls, since the click doesn't wait for the print. The large line holds the new day in the
  // label's short format.
  await expect
    .poll(() => printLabels.mock.lastCall?.[0].labels[0]?.template.templateVars)
    .toMatchObject({ emphasis: { input: "3/12/26" } });
});

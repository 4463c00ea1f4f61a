/*
 * Follows the wording on the cards while time passes on a stopped clock. Two printers are put into
 * the store, one checked 45 seconds ago and one never checked, and the clock is then moved across
 * the limits where the text and the icon change.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { setCloudPrinters } from "../../../peripherals/state/printers";
import { MORNING, stopClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen } from "../../../testing/screen";
import CloudPrinting from "./CloudPrinting";

test("a card says how old its news is, and when that is too old to count", async () => {
  await page.viewport(1280, 800);
  // Stopped before drawing, so that the first age is already reckoned from MORNING.
  const time = stopClock();
  const { place, store } = drawScreen(<CloudPrinting />);
  const device = { id: "tablet", name: "Tablet" };
  const printer = { name: "Prep room", device, lastKnownStatus: "READY" } as const;
  store.dispatch(
    setCloudPrinters([
      { ...printer, id: "asked", lastStatusCheckTimestamp: MORNING / 1000 - 45 },
      { ...printer, id: "new" },
    ]),
  );
  // The \s also matches the no-break spaces around the hyphen. The card without a check doesn't
  // end in "ago" and is left out.
  const age = page.getByText(/^Tablet\s-\s.*ago$/);
  const ready = page.getByRole("img", { name: "Ready to print", exact: true });
  await expect.element(age).toHaveTextContent("Tablet - 45 seconds ago");
  await expect.element(page.getByText(/No status check yet$/)).toBeVisible();
  await expect.element(ready.nth(1)).toBeVisible();
  // The steps add up from 45 to ages of 46, 119, 130 and 180. At 180 both icons still have their
  // plain name.
  for (const [seconds, text] of [
    [1, "46 seconds ago"],
    [73, "119 seconds ago"],
    [11, "2m ago"],
    [50, "3m ago"],
  ] as const) {
    await time.advance(seconds * 1000);
    await expect.element(age).toHaveTextContent(`Tablet - ${text}`);
    expect(ready.elements()).toHaveLength(2);
  }
  // The age is now 181, the first that counts as stale.
  await time.advance(1000);
  await expect.element(page.getByRole("img", { name: "Ready to print, not asked lately" })).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
});

/*
 * Walks through the USB guide as a person would: two remedies, each left by a double tap, then a
 * QR code and the button that finishes.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { dropStrayTaps } from "../../platform/launch/strayTaps";
import { findFlaws } from "../../testing/findFlaws";
import { separatePresses } from "../../testing/presses";
import { drawScreen } from "../../testing/screen";
import { TroubleshootUnauthorizedUsbDeviceModal } from "./TroubleshootUnauthorizedUsbDeviceModal";

separatePresses();
// Has to run before the test, which counts on the second of two quick taps being dropped.
dropStrayTaps();

test("whoever may not use a USB printer is led from its cable to support", async () => {
  drawScreen(null);
  // Not awaited yet, because the promise settles only once the guide is closed by the last click.
  const closed = PromisePortal.showPortalAsync(TroubleshootUnauthorizedUsbDeviceModal);
  const button = (name: string) => page.getByRole("button", { name });
  // The order matters: if a double tap skipped a remedy, the second heading would not be found.
  for (const title of ["Unplug and plug the USB cable.", "Reboot the device."]) {
    await expect.element(page.getByRole("heading", { name: title })).toBeVisible();
    expect(await findFlaws(document.body)).toEqual([]);
    // The second tap must not skip the next remedy.
    await button("Still not working").dblClick();
  }
  await expect.element(page.getByRole("img", { name: "QR code" })).toBeVisible();
  await expect.element(button("Still not working")).not.toBeInTheDocument();
  await button("Finished").click();
  expect(await closed).toMatchObject({ cancelled: false });
});

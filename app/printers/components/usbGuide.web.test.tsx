import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { findFlaws } from "../../testing/findFlaws";
import { drawScreen } from "../../testing/screen";
import { TroubleshootUnauthorizedUsbDeviceModal } from "./TroubleshootUnauthorizedUsbDeviceModal";

test("whoever may not use a USB printer is led from its cable to support", async () => {
  drawScreen(null);
  const closed = PromisePortal.showPortalAsync(TroubleshootUnauthorizedUsbDeviceModal);
  const button = (name: string) => page.getByRole("button", { name });
  for (const title of ["Unplug and plug the USB cable.", "Reboot the device."]) {
    await expect.element(page.getByRole("heading", { name: title })).toBeVisible();
    expect(await findFlaws(document.body)).toEqual([]);
    await button("Still not working").click();
  }
  await expect.element(page.getByRole("img", { name: "QR code" })).toBeVisible();
  await expect.element(button("Still not working")).not.toBeInTheDocument();
  await button("Finished").click();
  expect(await closed).toMatchObject({ cancelled: false });
});

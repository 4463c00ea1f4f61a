/*
 * Checks two developer tools in a browser, from the store to the screen. Each test draws a screen,
 * dispatches into its store and waits for what people would find there by text or role. One
 * follows a summary card to its menu and print queue, the other fills the task queue, reads it and
 * clears it.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal, Text } from "../../../components";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { addDevice, addTask } from "../../../peripherals/state/deviceManager";
import { PrinterStatusStore } from "../../../printing/status/printerStatusStore";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen } from "../../../testing/screen";
import { DeviceManagerTaskQueueDrawer } from "./DeviceManagerTaskQueueDrawer";
import { PrinterSummaryCard } from "./PrinterSummaryCard";

beforeEach(() => page.viewport(1280, 800));

test("a card follows its printer, and is gone with it", async () => {
  const { place, store } = drawScreen(
    <>
      <Text>Printers</Text>
      <PrinterSummaryCard deviceId="line" active />
    </>,
  );
  // The card draws nothing without its device, so the heading is the only text so far.
  await expect.poll(() => place.textContent).toBe("Printers");
  store.dispatch(
    addDevice({
      id: "line",
      serial: "D6J1",
      printerName: "Line",
      labelSize: "2x1",
      typeIds: { ZEBRA: "D6J1" },
      interfaces: ["USB", "WiFi"],
      connected: ["WiFi"],
      printerStatus: PrinterStatus.PAPER_OUT,
    }),
  );
  await expect.element(page.getByRole("img", { name: "Out of labels" })).toBeVisible();
  await expect.element(page.getByRole("img", { name: "Wi-Fi, connected" })).toBeVisible();
  // Months count from 0 in Date, so 2 is March. The hour 15 has to appear on the card as 3 pm.
  const endTime = new Date(2026, 2, 8, 15, 7, 9).getTime();
  const reading = { printerStatus: PrinterStatus.PAPER_OUT, startTime: endTime - 245, endTime };
  // The reading is recorded under the serial, not the id, because the card looks up its check time
  // by serial.
  PrinterStatusStore.recordReading("D6J1", "WiFi", reading);
  await expect.element(page.getByText("3:07:09 pm")).toBeVisible();
  await page.getByRole("button", { name: "Menu of Line" }).click();
  await page.getByRole("menuitem", { name: "Print queue" }).click();
  await expect.element(page.getByText("Nothing in queue.")).toBeVisible();
  // The whole body is checked, not just place, so that the drawer opened through the portal is
  // included.
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
});

test("the tasks that wait are shown without secrets, and cleared", async () => {
  // No component of its own is drawn; the test needs the store and a screen on which the portal
  // can show the drawer.
  const { store } = drawScreen(null);
  const shared = { tags: {}, priority: 1 } as const;
  // The second body must not appear: its row has to read "(secret)" instead.
  const messages = [{ body: "~HS" }, { body: "password", isSecret: true }];
  store.dispatch(
    addTask({
      ...shared,
      id: "send",
      type: "SEND",
      data: { deviceId: "line", interfaceKey: "USB", messages },
    }),
  );
  store.dispatch(
    addTask({ ...shared, id: "search", type: "DISCOVERY", data: { interfaceKey: "BT", timeout: 5000 } }),
  );
  PromisePortal.showPortal(DeviceManagerTaskQueueDrawer, {});
  await expect.element(page.getByText("~HS\n(secret)")).toBeVisible();
  await expect.element(page.getByText("DISCOVERY")).toBeVisible();
  await page.getByRole("button", { name: "Clear" }).click();
  await expect.element(page.getByText("No tasks")).toBeVisible();
  // The screen alone could be empty for another reason, so the store is checked as well.
  expect(store.state.deviceManager.tasks).toEqual([]);
});

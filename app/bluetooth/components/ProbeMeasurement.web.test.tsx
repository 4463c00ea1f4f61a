import { expect, test, vi } from "vitest";
import { commands, page } from "vitest/browser";
import { drawScreen } from "../../testing/screen";
import { probeManagerModules } from "../modules";
import { TEMPERATURE } from "../probes/models/ids";
import { connectAttemptFlagSelector } from "../state/probeSelectors";
import { ProbeMeasurement } from "./ProbeMeasurement";

declare module "vitest/browser" {
  interface BrowserCommands {
    offerThermometer(): Promise<void>;
  }
}

/** Has the thermometer tell its value, which the emulated one doesn't do by itself. */
async function askForValue(): Promise<void> {
  const { bluetooth } = navigator as unknown as {
    readonly bluetooth: { getDevices(): Promise<readonly BluetoothDevice[]> };
  };
  const device = (await bluetooth.getDevices()).find(({ name }) => name === "CA-Probe 0417");
  const service = await device?.gatt?.getPrimaryService(TEMPERATURE.service);
  await (await service?.getCharacteristic(TEMPERATURE.characteristic))?.readValue();
}

test("a thermometer measures in a browser, which hides its serial number", async () => {
  await commands.offerThermometer();
  const { store } = drawScreen(<ProbeMeasurement />, { modules: probeManagerModules });
  await page.getByRole("button", { name: "Select Probe" }).click();
  await page.getByRole("button", { name: "Find devices" }).click();
  await page.getByText(/CA-Probe 0417/).click();
  await expect.element(page.getByText("Connecting...")).toBeVisible();
  await expect.poll(() => connectAttemptFlagSelector(store.state)).toBe(false);
  await vi.waitFor(askForValue);
  await expect.element(page.getByText("69.8")).toBeVisible();
  expect(store.errors).toEqual([]);
});

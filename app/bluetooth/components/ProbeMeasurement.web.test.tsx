/*
 * Plays one visit to the panel in a real browser with an emulated thermometer: choosing it,
 * reading a value and losing the connection. The steps build on each other, so their order
 * matters. The helpers reach the thermometer through the browser's Bluetooth interface and not
 * through the app, which lets the test act as the device would.
 */
import { expect, test, vi } from "vitest";
import { commands, page } from "vitest/browser";
import { findFlaws } from "../../testing/findFlaws";
import { drawScreen } from "../../testing/screen";
import { probeManagerModules } from "../modules";
import { TEMPERATURE } from "../probes/models/ids";
import { connectAttemptFlagSelector, currentTempSelector } from "../state/probeSelectors";
import { ProbeMeasurement } from "./ProbeMeasurement";

/**
 * Adds only the type. The command itself has to be registered with the test runner, outside the
 * browser.
 */
declare module "vitest/browser" {
  interface BrowserCommands {
    offerThermometer(): Promise<void>;
  }
}

/** The browser's own record of the thermometer. */
async function findThermometer(): Promise<BluetoothRemoteGATTServer | undefined> {
  const { bluetooth } = navigator as unknown as {
    readonly bluetooth: { getDevices(): Promise<readonly BluetoothDevice[]> };
  };
  // The browser lists just the devices that this page may use, so the result is undefined until
  // the thermometer has been chosen in the dialog.
  return (await bluetooth.getDevices()).find(({ name }) => name === "CA-Probe 0417")?.gatt;
}

/** Has the thermometer tell its value, which the emulated one doesn't do by itself. */
async function askForValue(): Promise<void> {
  const service = await (await findThermometer())?.getPrimaryService(TEMPERATURE.service);
  // A read fires the characteristic's `characteristicvaluechanged` event, as a notification does.
  // With no thermometer the chain ends quietly in undefined.
  await (await service?.getCharacteristic(TEMPERATURE.characteristic))?.readValue();
}

test("a thermometer that is chosen in the browser's dialog measures, though the browser hides its serial number", async () => {
  // Has to come before the click on "Find devices", so that there is something to choose when the
  // browser asks.
  await commands.offerThermometer();
  const { place, store } = drawScreen(<ProbeMeasurement />, { modules: probeManagerModules });
  const findDevices = page.getByRole("button", { name: "Find devices" });
  await expect.element(findDevices).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
  await findDevices.click();
  await expect.element(page.getByText("Connecting...")).toBeVisible();
  // Waits for the end of the connection attempt, since a value can be read only over a connection.
  await expect.poll(() => connectAttemptFlagSelector(store.state)).toBe(false);
  // Each round asks for the value again, so one that comes before the app listens isn't the last.
  await vi.waitFor(async () => {
    await askForValue();
    expect(currentTempSelector(store.state)).toBe("21.0°C");
  });
  // The store holds Celsius, but without an item the panel asks for Fahrenheit: 21.0 × 9 / 5 + 32
  // = 69.8.
  await expect.element(page.getByText("69.8")).toBeVisible();

  // While people are choosing, it isn't connected again.
  await page.getByRole("button", { name: "Select Probe" }).click();
  (await findThermometer())?.disconnect();
  await expect.element(page.getByText("Another tablet may be connected to it.")).toBeInTheDocument();
  expect(store.errors).toEqual([]);
});

/*
 * Takes a virtual probe through the public interface in a browser: search, connection,
 * subscription and loss of reach. Requests return nothing, so each step waits for an event before
 * the next one needs its result.
 */
import { expect, test, vi } from "vitest";
import { commands } from "vitest/browser";
import { BLE_DEVICE_DISCOVER, BLE_GLOBAL, type BleEvent, bleChannelOf, bluetoothLowEnergy as ble } from ".";

declare module "vitest/browser" {
  interface BrowserCommands {
    setProbe(deviceUuid: string, changes: object): Promise<void>;
  }
}

// The server of these tests has probes.
vi.hoisted(() => Object.assign(globalThis, { __SERVER_URL__: location.origin }));

const deviceUuid = "virtual-thermometer";
/**
 * Collects events from the moment of the call, so it has to come before the request that causes
 * them. The function it gives waits for the latest event of a type and is content with one that
 * came earlier.
 */
const listen = (channel: string) => {
  const told: BleEvent[] = [];
  ble.subscribe(channel, (event) => told.push(event));
  return (type: BleEvent["type"]) =>
    vi.waitFor(() => told.findLast((event) => event.type === type)?.payload ?? expect.fail(`No ${type}`));
};

test("a probe of the local server is found, tells what it measures, and goes out of reach", async () => {
  const [adapter, air, probe] = [BLE_GLOBAL, BLE_DEVICE_DISCOVER, bleChannelOf(deviceUuid)].map(listen);
  ble.init();
  await adapter?.("BLE_POWERED_ON");
  ble.discoverDevices({ timeout: 60_000, deviceNameRegex: "CA-Probe 0417" });
  expect(await air?.("BLE_FOUND")).toMatchObject({ deviceUuid, name: "CA-Probe 0417", connected: false });

  ble.connectToDevice({ deviceUuid, timeout: 5000 });
  await probe?.("BLE_CONNECTED");
  ble.discoverServices({ deviceUuid });
  // Skips the first service and takes the second, whose first characteristic sends the readings.
  const [, serviceUuid = ""] = (await probe?.("BLE_SERVICE_DISCOVERY_FINISHED"))?.services ?? [];
  ble.discoverCharacteristics({ deviceUuid, serviceUuid });
  const found = await probe?.("BLE_CHARACTERISTIC_DISCOVERY_FINISHED");
  const characteristicUuid = found?.characteristics?.[0] ?? "";
  ble.setCharacteristicNotification({ deviceUuid, serviceUuid, characteristicUuid, enable: 1 });
  // 21.0 °C, four bytes from the last to the first.
  expect(await probe?.("BLE_READ_CHARACTERISTIC")).toMatchObject({
    characteristicUuid,
    value: "0000a8410000",
  });

  await commands.setProbe(deviceUuid, { isOutOfReach: true });
  await probe?.("BLE_DISCONNECTED");
  ble.connectToDevice({ deviceUuid, timeout: 5000 });
  await probe?.("BLE_DEVICE_NOT_FOUND");
  // Undoes the change above, so that the probe is within reach again.
  await commands.setProbe(deviceUuid, { isOutOfReach: false });
});

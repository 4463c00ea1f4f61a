import type { Browser, CDPSession, Page } from "playwright-core";
import type { BrowserCommandContext } from "vitest/node";
import type { Services } from "../../server/probes/virtualDevice.ts";

/** What switches on a characteristic's notifications. */
const CONFIGURATION = "00002902-0000-1000-8000-00805f9b34fb";

/** A page that closes lets go of its devices, perhaps with the browser. */
const ignoreLateAnswer = (): void => {};

let emulation: Promise<CDPSession> | undefined;

/** The browser has one emulated Bluetooth, which all of its pages share. */
const startEmulation = async (browser: Browser): Promise<CDPSession> => {
  const bluetooth = await browser.newBrowserCDPSession();
  await bluetooth.send("BluetoothEmulation.enable", { state: "powered-on", leSupported: true });
  bluetooth.on("BluetoothEmulation.gattOperationReceived", (operation) => {
    bluetooth
      .send("BluetoothEmulation.simulateGATTOperationResponse", { ...operation, code: 0 })
      .catch(ignoreLateAnswer);
  });
  return bluetooth;
};

/** Those that use the emulation, and whose dialogs are answered. Test files that come one after the other share a page. */
const connected = new WeakSet<Page>();

interface Nearby {
  readonly address: string;
  readonly name: string;
  readonly advertises?: readonly string[];
  readonly services: Services;
}

/**
 * Brings a device near the browser's emulated Bluetooth, and chooses it in the browser's dialog as soon as one opens. It tells
 * values only when it is asked: the emulation can't notify.
 */
export async function offerNearby(
  { context, page }: BrowserCommandContext,
  { address, name, advertises = [], services }: Nearby,
): Promise<void> {
  const browser = context.browser();
  if (!browser) throw new Error("The browser is not ours");
  const bluetooth = await (emulation ??= startEmulation(browser));
  await bluetooth.send("BluetoothEmulation.simulatePreconnectedPeripheral", {
    address,
    name,
    manufacturerData: [],
    knownServiceUuids: [...advertises, ...Object.keys(services)],
  });
  const characteristics = new Map<string, Services[string][string]>();
  for (const [serviceUuid, service] of Object.entries(services)) {
    const { serviceId } = await bluetooth.send("BluetoothEmulation.addService", { address, serviceUuid });
    for (const [characteristicUuid, characteristic] of Object.entries(service)) {
      const { characteristicId } = await bluetooth.send("BluetoothEmulation.addCharacteristic", {
        serviceId,
        characteristicUuid,
        properties: { read: true, write: true, writeWithoutResponse: true, notify: true },
      });
      await bluetooth.send("BluetoothEmulation.addDescriptor", {
        characteristicId,
        descriptorUuid: CONFIGURATION,
      });
      characteristics.set(characteristicId, characteristic);
    }
  }
  bluetooth.on("BluetoothEmulation.characteristicOperationReceived", ({ characteristicId, type, data }) => {
    const characteristic = characteristics.get(characteristicId);
    if (!characteristic) return;
    if (type === "write") void characteristic.write?.(Buffer.from(data ?? "", "base64"));
    const value = type === "read" ? Buffer.from(characteristic.read?.() ?? []).toString("base64") : undefined;
    bluetooth
      .send("BluetoothEmulation.simulateCharacteristicOperationResponse", {
        characteristicId,
        type,
        code: 0,
        data: value,
      })
      .catch(ignoreLateAnswer);
  });

  if (connected.has(page)) return;
  connected.add(page);
  // The emulation ends when no page uses it any more, and a file's own frame goes with it.
  await page.evaluate("navigator.bluetooth.getAvailability()");
  const access = await context.newCDPSession(page);
  // The browser asks again with each device that it finds. A second answer would crash it.
  const answered = new Set<string>();
  access.on("DeviceAccess.deviceRequestPrompted", ({ id, devices }) => {
    const [device] = devices;
    if (!device || answered.has(id)) return;
    answered.add(id);
    void access.send("DeviceAccess.selectPrompt", { id, deviceId: device.id });
  });
  await access.send("DeviceAccess.enable");
}

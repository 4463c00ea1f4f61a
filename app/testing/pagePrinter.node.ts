import type { Server } from "node:http";
import { join } from "node:path";
import { type Plugin, runnerImport } from "vite";
import type { BrowserCommand } from "vitest/node";
import type { attachPrinters } from "../../server/printers/bridge.ts";
import type { VirtualPrinter } from "../../server/printers/virtualPrinter.ts";
import { extensionsFor } from "../../vite/resolving.ts";

/** The server's own modules, which are not written for Node to read them as they are. */
export const load = async <Module>(name: string): Promise<Module> =>
  (
    await runnerImport<Module>(join(import.meta.dirname, "../../server", name), {
      resolve: { extensions: extensionsFor("node") },
    })
  ).module;

let printer: VirtualPrinter;

/** The pages of tests find a printer where those of the application do. */
export const printers: Plugin = {
  name: "printers",
  async configureServer({ httpServer }) {
    if (!httpServer) return;
    const server = await load<{ VirtualPrinter: typeof VirtualPrinter }>("printers/virtualPrinter.ts");
    const bridge = await load<{ attachPrinters: typeof attachPrinters }>("printers/bridge.ts");
    printer ??= new server.VirtualPrinter({
      name: "Kitchen line",
      serial: "D8J202100041",
      model: "ZD421",
      dpi: 203,
      address: "192.168.20.41",
      paper: { width: 2, height: 1 },
    });
    bridge.attachPrinters(httpServer as Server, [printer]);
  },
};

/** The texts of the labels that came out since the last call. */
const takeLabels: BrowserCommand<[]> = () => {
  if (printer.mistakes.length > 0) throw new Error(printer.mistakes.splice(0).join("\n"));
  return printer.labels.splice(0).flatMap(({ texts }) => texts);
};

/** The emulated device's parts are numbered in the order in which they were added. */
const COMMANDS = "38eb4a80-c570-11e3-9507-0002a5d5c51b";
const characteristics = [
  { uuid: COMMANDS.replace("4a80", "4a81"), properties: { notify: true, read: true } },
  { uuid: COMMANDS.replace("4a80", "4a82"), properties: { write: true } },
];
const CONFIGURATION = "00002902-0000-1000-8000-00805f9b34fb";

/** Brings the printer near the browser's emulated Bluetooth, and chooses it in the browser's dialog as soon as one opens. */
const offerOverBluetooth: BrowserCommand<[]> = async ({ context, page }) => {
  const browser = context.browser();
  if (!browser) throw new Error("The browser is not ours");
  const address = "09:09:09:09:09:09";
  const bluetooth = await browser.newBrowserCDPSession();
  await bluetooth.send("BluetoothEmulation.enable", { state: "powered-on", leSupported: true });
  await bluetooth.send("BluetoothEmulation.simulatePreconnectedPeripheral", {
    address,
    name: printer.model.serial,
    manufacturerData: [],
    knownServiceUuids: ["0000fe79-0000-1000-8000-00805f9b34fb", COMMANDS],
  });
  const { serviceId } = await bluetooth.send("BluetoothEmulation.addService", {
    address,
    serviceUuid: COMMANDS,
  });
  for (const { uuid: characteristicUuid, properties } of characteristics) {
    const { characteristicId } = await bluetooth.send("BluetoothEmulation.addCharacteristic", {
      serviceId,
      characteristicUuid,
      properties,
    });
    if (properties.notify)
      await bluetooth.send("BluetoothEmulation.addDescriptor", {
        characteristicId,
        descriptorUuid: CONFIGURATION,
      });
  }
  bluetooth.on("BluetoothEmulation.gattOperationReceived", (operation) => {
    void bluetooth.send("BluetoothEmulation.simulateGATTOperationResponse", { ...operation, code: 0 });
  });
  const conversation = printer.converse({ answer: () => {}, end: () => {} });
  bluetooth.on("BluetoothEmulation.characteristicOperationReceived", ({ characteristicId, type, data }) => {
    if (data) conversation.receive(Buffer.from(data, "base64"));
    const answer = { characteristicId, type, code: 0 };
    void bluetooth.send("BluetoothEmulation.simulateCharacteristicOperationResponse", answer);
  });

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
};

export const printerCommands = { takeLabels, offerOverBluetooth };

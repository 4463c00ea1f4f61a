import type { Server } from "node:http";
import type { Plugin } from "vite";
import type { BrowserCommand } from "vitest/node";
import type { bringBluetoothDevices } from "../../server/demo/probes.ts";
import type { BluetoothAir } from "../../server/probes/bridge.ts";
import type { VirtualProbe } from "../../server/probes/virtualProbe.ts";
import { offerNearby } from "./pageBluetooth.node.ts";
import { load } from "./pagePrinter.node.ts";

let air: BluetoothAir;

/**
 * The pages of tests find the demo's Bluetooth devices where those of the application do. Files run side by side, so each
 * device belongs to one of them.
 */
export const probes: Plugin = {
  name: "probes",
  async configureServer({ httpServer }) {
    if (!httpServer) return;
    const bridge = await load<{ BluetoothAir: typeof BluetoothAir }>("probes/bridge.ts");
    const demo = await load<{ bringBluetoothDevices: typeof bringBluetoothDevices }>("demo/probes.ts");
    air ??= new bridge.BluetoothAir(demo.bringBluetoothDevices());
    air.attach(httpServer as Server);
  },
};

const setProbe: BrowserCommand<[deviceUuid: string, changes: object]> = (_context, deviceUuid, changes) =>
  air.find(deviceUuid)?.set(changes);

/** Brings a thermometer near the browser: see `offerNearby`. */
const offerThermometer: BrowserCommand<[]> = async (context) => {
  const server = await load<{ VirtualProbe: typeof VirtualProbe }>("probes/virtualProbe.ts");
  const model = { deviceUuid: "09:09:09:09:09:10", name: "CA-Probe 0417", serial: "0417" };
  const { services } = new server.VirtualProbe({ ...model, measures: "temperature" });
  await offerNearby(context, { address: model.deviceUuid, name: model.name, services });
};

export const probeCommands = { setProbe, offerThermometer };

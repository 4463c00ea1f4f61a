import type { Server } from "node:http";
import type { Plugin } from "vite";
import type { BrowserCommand } from "vitest/node";
import type { bringBluetoothDevices } from "../../server/demo/probes.ts";
import type { BluetoothAir } from "../../server/probes/bridge.ts";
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

export const probeCommands = { setProbe };

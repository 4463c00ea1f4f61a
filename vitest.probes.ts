import type { Server } from "node:http";
import type { Plugin } from "vite";
import type { BrowserCommand } from "vitest/node";
import type { ProbeAir } from "./server/probes/bridge.ts";
import type { ProbeCondition, VirtualProbe } from "./server/probes/virtualProbe.ts";
import { load } from "./vitest.printers.ts";

let probe: VirtualProbe;

/** The pages of tests find a thermometer where those of the application do. */
export const probes: Plugin = {
  name: "probes",
  async configureServer({ httpServer }) {
    if (!httpServer) return;
    const server = await load<{ VirtualProbe: typeof VirtualProbe }>("probes/virtualProbe.ts");
    const bridge = await load<{ ProbeAir: typeof ProbeAir }>("probes/bridge.ts");
    probe ??= new server.VirtualProbe({
      deviceUuid: "virtual-thermometer",
      name: "CA-Probe 0417",
      serial: "0417",
      measures: "temperature",
    });
    new bridge.ProbeAir([probe]).attach(httpServer as Server);
  },
};

const setProbe: BrowserCommand<[Partial<ProbeCondition>]> = (_context, changes) => probe.set(changes);

export const probeCommands = { setProbe };

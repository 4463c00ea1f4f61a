/*
 * Attaches two simulated thermometers to the test server and gives tests a command that changes
 * their condition; both use one shared variable, so the server must be configured before the
 * command runs.
 */
import type { Server } from "node:http";
import type { Plugin } from "vite";
import type { BrowserCommand } from "vitest/node";
import type { ProbeAir } from "./server/probes/bridge.ts";
import type { ProbeCondition } from "./server/probes/virtualProbe.ts";
import { load } from "./vitest.printers.ts";

let air: ProbeAir;

/** The pages of tests find thermometers where those of the application do: one for each file that asks for one. */
export const probes: Plugin = {
  name: "probes",
  async configureServer({ httpServer }) {
    if (!httpServer) return;
    const server = await load<{ ProbeAir: typeof ProbeAir }>("probes/bridge.ts");
    // Created once: another server joins the same air, so setProbe reaches the probes that its
    // pages see.
    air ??= new server.ProbeAir(
      ["0417", "0522"].map((serial) => ({
        deviceUuid: `thermometer ${serial}`,
        name: `CA-Probe ${serial}`,
        serial,
        measures: "temperature",
      })),
    );
    air.attach(httpServer as Server);
  },
};

/**
 * Matches the whole deviceUuid, such as "thermometer 0417", not the bare serial; an unknown one
 * changes nothing and raises no error.
 */
const setProbe: BrowserCommand<[deviceUuid: string, changes: Partial<ProbeCondition>]> = (
  _context,
  deviceUuid,
  changes,
) => air.probes.find(({ model }) => model.deviceUuid === deviceUuid)?.set(changes);

export const probeCommands = { setProbe };

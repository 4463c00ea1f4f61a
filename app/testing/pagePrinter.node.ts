import type { Server } from "node:http";
import { join } from "node:path";
import { type Plugin, runnerImport } from "vite";
import type { BrowserCommand } from "vitest/node";
import type { attachPrinters } from "../../server/printers/bridge.ts";
import type { VirtualPrinter } from "../../server/printers/virtualPrinter.ts";
import { extensionsFor } from "../../vite/resolving.ts";
import { offerNearby } from "./pageBluetooth.node.ts";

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

const COMMANDS = "38eb4a80-c570-11e3-9507-0002a5d5c51b";

/** Brings the printer near the browser: see `offerNearby`. */
const offerOverBluetooth: BrowserCommand<[]> = async (context) => {
  const conversation = printer.converse({ answer: () => {}, end: () => {} });
  await offerNearby(context, {
    address: "09:09:09:09:09:09",
    name: printer.model.serial,
    advertises: ["0000fe79-0000-1000-8000-00805f9b34fb"],
    services: {
      [COMMANDS]: {
        [COMMANDS.replace("4a80", "4a81")]: {},
        [COMMANDS.replace("4a80", "4a82")]: { write: (bytes) => conversation.receive(bytes) },
      },
    },
  });
};

export const printerCommands = { takeLabels, offerOverBluetooth };

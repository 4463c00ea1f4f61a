/*
 * Puts virtual printers within the application's reach over the network, Bluetooth LE and classic
 * Bluetooth. Each way opens a conversation with the given `VirtualPrinter`, passes on the bytes
 * that arrive and carries the printer's answers back. A network printer stays until the tests of
 * the file end, and `leaveCallsOpen` lasts for one test. The Bluetooth functions register no
 * cleanup, so their callers decide when the printer goes.
 */
import { createSocket } from "node:dgram";
import { type AddressInfo, createServer, type Socket } from "node:net";
import { afterAll, onTestFinished, vi } from "vitest";
import type { PrinterModel } from "../../server/printers/model";
import { VirtualPrinter } from "../../server/printers/virtualPrinter";
import { testBluetooth } from "../platform/bluetooth/index.node";
import { testBluetoothLowEnergy } from "../platform/bluetoothLowEnergy/index.node";
import { PRINTER_COMMANDS_UUID } from "../platform/bluetoothLowEnergy/kinds";
import { sockets, testSockets } from "../platform/sockets/index.node";
import { traffic } from "../platform/traffic";

const HERE = "127.0.0.1";

export const testModel: PrinterModel = {
  name: "Kitchen line",
  serial: "D8J193512345",
  model: "ZD421",
  dpi: 203,
  address: "192.168.20.41",
  paper: { width: 2, height: 1 },
};

/** Starts a printer in the local network for the tests of a file. It is reached over real sockets. */
export async function startPrinter(changes: Partial<PrinterModel> = {}): Promise<VirtualPrinter> {
  const printer = new VirtualPrinter({ ...testModel, ...changes });
  const lines = new Set<Socket>();
  const server = createServer((socket) => {
    lines.add(socket);
    traffic.watch(socket);
    const conversation = printer.converse({
      answer: (text) => void socket.write(text, "latin1"),
      end: () => void socket.destroy(),
    });
    socket.on("data", (bytes) => conversation.receive(bytes));
    // Ignored, since tests interrupt connections on purpose.
    socket.on("error", () => undefined);
    // Runs whichever side ends the connection, as `destroy` leads here too.
    socket.on("close", () => {
      lines.delete(socket);
      conversation.close();
    });
  });
  const packets = createSocket("udp4");
  packets.on("message", (packet, { port, address }) => {
    traffic.packetArrived();
    // Packets for which the printer has no answer are met with silence.
    const answer = printer.answerSearch(packet);
    if (!answer) return;
    traffic.packetSent();
    packets.send(answer, port, address);
  });
  // Port 0 lets the system choose a free port. It is known only once the server listens, so both
  // waits come before the ports are read.
  await new Promise<void>((resolve) => server.listen(0, HERE, resolve));
  await new Promise<void>((resolve) => packets.bind(0, HERE, resolve));

  const { port } = server.address() as AddressInfo;
  const remove = testSockets.add(printer.model.address, {
    findPort: (wanted) => (printer.isReachableAt(wanted) ? port : undefined),
    packetPort: packets.address().port,
  });
  afterAll(async () => {
    remove();
    // `server.close` calls back only when all connections have ended, so one left open would hold
    // up the end of the file.
    for (const line of lines) line.destroy();
    await new Promise((resolve) => server.close(resolve));
    await new Promise<void>((resolve) => packets.close(resolve));
  });
  return printer;
}

/** Until the test ends, whoever calls such an address hears nothing, not even that nobody is there. */
export function leaveCallsOpen(isMeant: (address: string) => boolean): void {
  // Taken before the spy replaces it. Otherwise the calls that aren't meant would come back to the
  // mock without end.
  const connect = sockets.connect.bind(sockets);
  const never = new Promise<never>(() => undefined);
  const unopened = { opened: never, write: () => never, end: () => undefined, cut: () => undefined };
  const calls = vi
    .spyOn(sockets, "connect")
    .mockImplementation((place, events) => (isMeant(place.address) ? unopened : connect(place, events)));
  onTestFinished(() => calls.mockRestore());
}

/**
 * Latin-1 turns each character up to 255 into one byte, so 20 characters fill exactly 20 bytes.
 */
const bytesOf = (text: string): Uint8Array => Buffer.from(text, "latin1");

/**
 * Only the first "80-" is replaced: an id that begins with `38eb4a80-` gives `38eb4a81-` for
 * answers and `38eb4a82-` for commands.
 */
const [COMMAND_ANSWERS, COMMANDS] = [1, 2].map((number) =>
  PRINTER_COMMANDS_UUID.replace("80-", `8${number}-`),
);

/** Makes the printer reachable over Bluetooth LE. People may have changed its name there. */
export function bringNear(printer: VirtualPrinter, name = printer.model.serial) {
  // Device and conversation need each other. `write` may name `conversation` before it exists,
  // since it runs only when bytes arrive.
  const device = testBluetoothLowEnergy.add(`LE ${printer.model.serial}`, {
    name,
    advertises: ["fe79"],
    services: {
      [PRINTER_COMMANDS_UUID]: {
        [COMMANDS ?? ""]: { write: (bytes) => conversation.receive(bytes) },
        [COMMAND_ANSWERS ?? ""]: {},
      },
      "180a": { "2a24": { read: () => bytesOf(printer.model.model) } },
    },
  });
  const conversation = printer.converse({
    // An answer of 45 characters goes out as 20, 20 and 5. `[^]` matches line breaks too, and an
    // empty answer sends nothing.
    answer(text) {
      // Sends 20 characters at a time, as many as a packet holds.
      for (const packet of text.match(/[^]{1,20}/g) ?? [])
        device.notify(PRINTER_COMMANDS_UUID, COMMAND_ANSWERS ?? "", bytesOf(packet));
    },
    end: device.loseConnection,
  });
  return device;
}

/** Makes the printer reachable over classic Bluetooth, not yet paired. Gives a function that removes it. */
export const bringNearClassic = (printer: VirtualPrinter): (() => void) =>
  testBluetooth.add({
    deviceUuid: `BT ${printer.model.serial}`,
    name: printer.model.serial,
    isPaired: false,
    // Each call is a whole conversation. Only what the printer says before `close` returns gets
    // into the result, in one piece.
    answer(bytes) {
      const said: Uint8Array[] = [];
      const conversation = printer.converse({ answer: (text) => said.push(bytesOf(text)), end: () => {} });
      conversation.receive(bytes);
      conversation.close();
      return Buffer.concat(said);
    },
  });

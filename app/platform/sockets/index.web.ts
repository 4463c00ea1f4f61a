import { clock } from "../clock";
import { openVirtualDevice, virtualPrinters } from "../virtualDevices";
import type { Sockets } from "./types";

export type * from "./types";

const open = (path: string): WebSocket => openVirtualDevice(`${virtualPrinters}/${path}`);

const untilOpen = (socket: WebSocket): Promise<void> =>
  new Promise((resolve, reject) => {
    socket.addEventListener("open", () => resolve());
    socket.addEventListener("close", () => reject(new Error("Nobody has answered")));
  });

const onMessage = (socket: WebSocket, listener: (bytes: Uint8Array) => void): void =>
  socket.addEventListener("message", ({ data }) => listener(new Uint8Array(data as ArrayBuffer)));

const SEARCH = "search";

export const sockets: Sockets = {
  async isAvailable() {
    const socket = open(SEARCH);
    const isOpen = await untilOpen(socket).then(
      () => true,
      () => false,
    );
    socket.close();
    return isOpen;
  },
  connect({ address, port }, { onBytes, onEnd }) {
    const socket = open(`${address}?port=${port}`);
    onMessage(socket, onBytes);
    socket.addEventListener("close", onEnd);
    const close = () => socket.close();
    return {
      opened: untilOpen(socket),
      async write(text) {
        if (socket.readyState !== WebSocket.OPEN) throw new Error("The line has ended");
        socket.send(text);
      },
      end: close,
      cut: close,
    };
  },
  async ask({ data }, milliseconds, onAnswer) {
    const socket = open(SEARCH);
    onMessage(socket, onAnswer);
    await untilOpen(socket);
    socket.send(new Uint8Array(data));
    await new Promise<void>((resolve) => void clock.setTimeout(resolve, milliseconds));
    socket.close();
  },
  ownPorts: null,
};

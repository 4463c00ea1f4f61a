import { clock, type TimerHandle } from "./clock";

declare const __SERVER_URL__: string | undefined;

// The addresses of virtual devices. A browser reaches few real ones, so the local server plays some: each has a
// WebSocket, and a page that shows its state.

export const virtualPrinters = "/virtual/printers";
export const virtualProbes = "/virtual/probes";
export const virtualScales = "/virtual/scales";

const RETRY_DELAY = 5000;
const KEY = "kevra-local-server";

/** To be called when a local server has answered. */
export const noteServer = (): void => localStorage.setItem(KEY, "1");

/**
 * Gives a function that tries a lost line again after some seconds. Where no local server has ever answered, nothing goes
 * on looking for one.
 */
export const createRetry = (tryAgain: () => unknown): (() => void) => {
  let timer: TimerHandle;
  return () => {
    clock.clearTimeout(timer);
    if (localStorage.getItem(KEY) !== null) timer = clock.setTimeout(() => void tryAgain(), RETRY_DELAY);
  };
};

export const openVirtualDevice = (path: string): WebSocket => {
  const server = typeof __SERVER_URL__ === "string" ? __SERVER_URL__ : "";
  const address = new URL(server + path, location.href);
  address.protocol = address.protocol.replace("http", "ws");
  const socket = new WebSocket(address);
  socket.binaryType = "arraybuffer";
  return socket;
};

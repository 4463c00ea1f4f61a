import type { AttachedPort, SerialDriver } from "./driver";

/** As much of the browser's serial ports as is needed here: its types do not know them yet. */
interface SerialPort extends EventTarget {
  readonly readable: ReadableStream<Uint8Array> | null;
  getInfo(): { readonly usbVendorId?: number; readonly usbProductId?: number };
  open(options: { readonly baudRate: number }): Promise<void>;
  close(): Promise<void>;
}
interface BrowserSerial extends EventTarget {
  getPorts(): Promise<readonly SerialPort[]>;
  requestPort(): Promise<SerialPort>;
}

/** Missing in some browsers. */
const { serial: browser } = navigator as { readonly serial?: BrowserSerial };

let attachments = 0;
const attached = new Map<SerialPort, AttachedPort>();

function attach(port: SerialPort): AttachedPort {
  const known = attached.get(port);
  if (known) return known;
  const { usbVendorId = 0, usbProductId = 0 } = port.getInfo();
  const serial = [usbVendorId, usbProductId].map((number) => number.toString(16).padStart(4, "0")).join(":");
  const added = { id: `serial-port-${++attachments}`, serial };
  attached.set(port, added);
  return added;
}

/** A port can be opened again only once it is closed. */
const closings = new WeakMap<SerialPort, Promise<void>>();

/** Reported in place of lost bytes. Without it, the halves of two lines would look like one line. */
const LOST = "\uFFFD";

async function listen(port: SerialPort, baudRate: number, onData: (piece: string) => void, end: AbortSignal) {
  await closings.get(port);
  if (end.aborted) return;
  await port.open({ baudRate });
  const decoder = new TextDecoder("latin1");
  // After noise on the line there is a new stream, after the end of the device none.
  while (port.readable && !end.aborted) {
    const reader = port.readable.getReader();
    const stop = () => void reader.cancel().catch(() => {});
    end.addEventListener("abort", stop);
    try {
      for (let piece = await reader.read(); !piece.done; piece = await reader.read())
        if (!end.aborted) onData(decoder.decode(piece.value));
    } catch {
      if (!end.aborted) onData(LOST);
    } finally {
      end.removeEventListener("abort", stop);
      reader.releaseLock();
    }
  }
  await port.close();
}

let tell: Parameters<SerialDriver["start"]>[0] = () => {};

/** The ports that people have let this page use. */
export const browserPorts: SerialDriver = {
  start(onChange) {
    tell = onChange;
    browser?.addEventListener("connect", ({ target }) => tell(attach(target as SerialPort), true));
    browser?.addEventListener("disconnect", ({ target }) => {
      const port = attached.get(target as SerialPort);
      attached.delete(target as SerialPort);
      if (port) tell(port, false);
    });
  },
  getAttached: async () => ((await browser?.getPorts()) ?? []).map(attach),
  stream({ deviceId, baudRate }, onData) {
    const port = [...attached].find(([, { id }]) => id === deviceId)?.[0];
    if (!port) return () => {};
    const end = new AbortController();
    closings.set(
      port,
      listen(port, baudRate, onData, end.signal).catch(() => {}),
    );
    return () => end.abort();
  },
  choose:
    browser &&
    (async () => {
      // It fails when people close the dialog.
      const port = await browser.requestPort().catch(() => undefined);
      if (port) tell(attach(port), true);
      return port !== undefined;
    }),
};

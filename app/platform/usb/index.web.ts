import { clock, type TimerHandle } from "../clock";
import { createQueue } from "../createQueue";
import { hex } from "../hex";
import { createListeners } from "../listeners";
import { serialPorts } from "../serial/ports";
import type { Usb, UsbDescription, UsbEvent } from "./types";

export type * from "./types";

/** Missing in some browsers. */
const { usb: browser } = navigator as { readonly usb?: USB };

const PRINTERS = 7;

const idOf = ({ vendorId, productId, serialNumber }: USBDevice): string =>
  [vendorId, productId, serialNumber].join(":");

const describe = (device: USBDevice): UsbDescription => ({
  id: idOf(device),
  manufacturer: device.manufacturerName ?? null,
  serial: device.serialNumber ?? null,
  connected: device.opened,
  permission: true,
});

const describeFully = (device: USBDevice) => ({
  ...describe(device),
  vendorId: device.vendorId,
  productId: device.productId,
  productName: device.productName,
  usbVersion: [device.usbVersionMajor, device.usbVersionMinor, device.usbVersionSubminor].join("."),
  interfaceClasses: device.configuration?.interfaces.map(({ alternate }) => alternate.interfaceClass),
});

const find = async (deviceId: string): Promise<USBDevice | undefined> =>
  (await browser?.getDevices())?.find((device) => idOf(device) === deviceId);

const events = createListeners<UsbEvent>();
const tell = (type: UsbEvent["type"], device: USBDevice) => events.tell({ type, device: describe(device) });
browser?.addEventListener("connect", ({ device }) => tell("DEVICE_ATTACHED", device));
browser?.addEventListener("disconnect", ({ device }) => {
  tell("DISCONNECTED", device);
  tell("DEVICE_DETACHED", device);
});
serialPorts.subscribe(events.tell);

/** Finds the part of the device that takes texts, with its two endpoints. */
function findEndpoints({ configuration }: USBDevice) {
  const parts = (configuration?.interfaces ?? []).map(({ interfaceNumber, alternate }) => {
    const numberOf = (direction: USBDirection) =>
      alternate.endpoints.find((endpoint) => endpoint.type === "bulk" && endpoint.direction === direction)
        ?.endpointNumber;
    return { interfaceNumber, out: numberOf("out"), in: numberOf("in"), kind: alternate.interfaceClass };
  });
  const able = parts.filter((part) => part.out !== undefined && part.in !== undefined);
  return able.find(({ kind }) => kind === PRINTERS) ?? able[0];
}

const queues = new Map<string, ReturnType<typeof createQueue>>();

/**
 * A printer that people have just chosen is asked from several places at once. Each answer is for one of them, and a browser
 * refuses to open what is being opened.
 */
function inTurn<Result>(
  kind: "open" | "read",
  deviceId: string,
  work: () => Promise<Result>,
): Promise<Result> {
  const key = `${kind} ${deviceId}`;
  const queue = queues.get(key) ?? createQueue();
  queues.set(key, queue);
  return queue(work);
}

/** Opens the device if it isn't open yet. Gives the error if that fails. */
const open = (device: USBDevice): Promise<unknown> =>
  inTurn("open", idOf(device), async () => {
    try {
      if (device.opened) return undefined;
      await device.open();
      if (!device.configuration) await device.selectConfiguration(1);
      await device.claimInterface(findEndpoints(device)?.interfaceNumber ?? 0);
      return undefined;
    } catch (error) {
      // Without its interface an open device is of no use, and would pass for a connected one.
      await device.close().catch(() => undefined);
      return error;
    }
  });

/** Whether the system keeps the device from browsers, as Windows does while a driver of its own has it. */
const isRefusal = (error: unknown): boolean =>
  error instanceof DOMException && ["SecurityError", "NetworkError"].includes(error.name);

/**
 * Running reads by device, since a browser can't cancel a read: when its caller has given up, the next one takes it over. What
 * arrives while nobody waits is dropped.
 */
const reads = new Map<string, Promise<string | undefined>>();

function listen(device: USBDevice, length: number): Promise<string | undefined> {
  const id = idOf(device);
  const known = reads.get(id);
  if (known) return known;
  const read = device
    .transferIn(findEndpoints(device)?.in ?? 0, length)
    .then(({ data }) => (data ? hex(new Uint8Array(data.buffer, data.byteOffset, data.byteLength)) : ""))
    .catch(() => undefined)
    .finally(() => reads.delete(id));
  reads.set(id, read);
  return read;
}

export const usb: Usb = {
  // Some browsers have serial ports alone, for scales.
  isSupported: browser !== undefined || serialPorts.choose !== undefined,
  getAttachedDevices: async () => [
    ...((await browser?.getDevices()) ?? []).map(describe),
    ...(await serialPorts.getAttachedDevices()),
  ],
  getPeripherals: async () => [
    ...((await browser?.getDevices()) ?? []).map(describeFully),
    ...(await serialPorts.getAttachedDevices()),
  ],
  async obtainPermission(deviceId) {
    const device = await find(deviceId);
    return device && describe(device);
  },
  async connect(deviceId) {
    // A serial port is opened by whoever listens to it.
    if (serialPorts.has(deviceId)) return "CONNECTED";
    const device = await find(deviceId);
    if (!device) return "DEVICE_NOT_FOUND";
    return (await open(device)) ? "CONNECT_FAILED" : "CONNECTED";
  },
  async disconnect(deviceId) {
    const device = await find(deviceId);
    if (!device?.opened) return;
    await device.close();
    tell("DISCONNECTED", device);
  },
  async send(deviceId, text) {
    const device = await find(deviceId);
    if (!device) return "DEVICE_NOT_FOUND";
    if (!device.opened) return "DEVICE_NOT_CONNECTED";
    try {
      const bytes = new TextEncoder().encode(text);
      const { status, bytesWritten } = await device.transferOut(findEndpoints(device)?.out ?? 0, bytes);
      return status === "ok" && bytesWritten === bytes.length ? "SEND_COMPLETE" : "WRITE_FAILED";
    } catch {
      return "WRITE_FAILED";
    }
  },
  read: (deviceId, milliseconds, length) =>
    inTurn("read", deviceId, async () => {
      const device = await find(deviceId);
      if (!device?.opened) return undefined;
      let timer: TimerHandle;
      const isLate = new Promise<undefined>((resolve) => {
        timer = clock.setTimeout(() => resolve(undefined), milliseconds);
      });
      return Promise.race([listen(device, length), isLate]).finally(() => clock.clearTimeout(timer));
    }),
  subscribe: events.add,
  choose:
    browser &&
    (async () => {
      // It fails when people close the dialog.
      const device = await browser
        .requestDevice({ filters: [{ classCode: PRINTERS }] })
        .catch(() => undefined);
      if (!device) return false;
      if (isRefusal(await open(device))) return "REFUSED";
      tell("DEVICE_ATTACHED", device);
      return true;
    }),
};

import type { DeviceDescription } from "../../deviceManager/devices";

export const UsbEventType = { Attached: "attached", Detached: "detached", Discovered: "discovered" } as const;
export type UsbEventType = (typeof UsbEventType)[keyof typeof UsbEventType];

/** The device manager's record of the device, or only its description if there is none. */
type Payload = DeviceDescription & { readonly id?: string };
type Listener = (payload: Payload) => void;

const listeners = new Map<UsbEventType, Set<Listener>>();
const listenersOf = (name: UsbEventType): Set<Listener> => {
  const known = listeners.get(name) ?? new Set();
  listeners.set(name, known);
  return known;
};

/** Reports which devices people plug in and out. */
export const usbEvents = {
  on: (name: UsbEventType, listener: Listener): void => void listenersOf(name).add(listener),
  off: (name: UsbEventType, listener: Listener): void => void listenersOf(name).delete(listener),
  emitUsbEvent: (name: UsbEventType, payload: Payload): void =>
    [...listenersOf(name)].forEach((listener) => listener(payload)),
};

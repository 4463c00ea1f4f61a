import { clock } from "../clock";
import { createListeners } from "../listeners";
import type { AdapterState, Bluetooth, BluetoothDevice } from "./types";

export type * from "./types";

/** A device that a test has brought near. */
interface Near extends BluetoothDevice {
  /** Gives what the device says to these bytes. */
  readonly answer: (bytes: Uint8Array, protocol: string) => Uint8Array;
}

const near = new Map<string, Near>();
const states = createListeners<AdapterState>();
const lists = createListeners<readonly BluetoothDevice[]>();
let state: AdapterState = "ON";

const describe = ({ deviceUuid, name, isPaired }: Near): BluetoothDevice => ({ deviceUuid, name, isPaired });
const paired = () => [...near.values()].filter(({ isPaired }) => isPaired).map(describe);
const tellDevices = () => lists.tell(paired());

const find = (deviceUuid: string): Near => {
  const device = near.get(deviceUuid);
  if (!device || state === "OFF") throw new Error("The device is out of reach");
  return device;
};

export const bluetooth: Bluetooth = {
  isSupported: true,
  getAdapterState: async () => state,
  getDevices: async () => paired(),
  onAdapterState: states.add,
  onDevices: lists.add,
  discover: (milliseconds, namePattern, onFound) =>
    new Promise((resolve) => {
      const pattern = new RegExp(namePattern);
      for (const device of near.values()) if (pattern.test(device.name ?? "")) onFound(describe(device));
      clock.setTimeout(resolve, milliseconds);
    }),
  exchange: async (deviceUuid, protocol, bytes) => find(deviceUuid).answer(bytes, protocol),
  connect: async (deviceUuid) => void find(deviceUuid),
  disconnect: async () => {},
  async pair(deviceUuid) {
    near.set(deviceUuid, { ...find(deviceUuid), isPaired: true });
    tellDevices();
  },
};

/** What is near, and the switch of the adapter. */
export const testBluetooth = {
  set(next: AdapterState): void {
    state = next;
    states.tell(next);
  },
  /** Gives the function that takes the device away. */
  add(device: Near): () => void {
    near.set(device.deviceUuid, device);
    tellDevices();
    return () => {
      near.delete(device.deviceUuid);
      tellDevices();
    };
  },
};

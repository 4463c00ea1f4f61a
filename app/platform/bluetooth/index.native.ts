import { NativeModule, requireOptionalNativeModule } from "expo";
import { base64 } from "../base64";
import type { AdapterState, Bluetooth, BluetoothDevice } from "./types";

export type * from "./types";

/** On Android only: iPhones keep classic Bluetooth for devices that Apple has approved. */
declare class BluetoothModule extends NativeModule<{
  onAdapterState: (event: { readonly state: AdapterState }) => void;
  onDevices: (event: { readonly devices: readonly BluetoothDevice[] }) => void;
  onFound: (device: BluetoothDevice) => void;
}> {
  getAdapterState(): Promise<AdapterState>;
  getDevices(): Promise<readonly BluetoothDevice[]>;
  /** Resolves when the time is over. */
  discover(milliseconds: number): Promise<void>;
  /** Takes and gives the bytes as Base64. */
  exchange(deviceUuid: string, bytes: string): Promise<string>;
  connect(deviceUuid: string): Promise<void>;
  disconnect(deviceUuid: string): Promise<void>;
  pair(deviceUuid: string): Promise<void>;
}

const native = requireOptionalNativeModule<BluetoothModule>("KevraBluetooth");

/** No promise: a call has to reach the module at once, since `disconnect` ends only calls that were there before it. */
const getNative = (): BluetoothModule => {
  if (!native) throw new Error("This platform has no classic Bluetooth");
  return native;
};

export const bluetooth: Bluetooth = {
  isSupported: native !== null,
  getAdapterState: async () => (await native?.getAdapterState()) ?? "UNINITIALIZED",
  getDevices: async () => (await native?.getDevices()) ?? [],
  onAdapterState(listener) {
    const subscription = native?.addListener("onAdapterState", ({ state }) => listener(state));
    return () => subscription?.remove();
  },
  onDevices(listener) {
    const subscription = native?.addListener("onDevices", ({ devices }) => listener(devices));
    return () => subscription?.remove();
  },
  async discover(milliseconds, namePattern, onFound) {
    const pattern = new RegExp(namePattern);
    const subscription = native?.addListener("onFound", (device) => {
      if (pattern.test(device.name ?? "")) onFound(device);
    });
    try {
      await native?.discover(Math.round(milliseconds));
    } finally {
      subscription?.remove();
    }
  },
  // All serial lines have one protocol on Android.
  async exchange(deviceUuid, _protocol, bytes) {
    const answer = await getNative().exchange(deviceUuid, base64.encode(bytes));
    return base64.decodeBytes(answer);
  },
  connect: async (deviceUuid) => getNative().connect(deviceUuid),
  disconnect: async (deviceUuid) => native?.disconnect(deviceUuid),
  pair: async (deviceUuid) => getNative().pair(deviceUuid),
};

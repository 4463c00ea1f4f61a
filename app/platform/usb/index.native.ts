import { NativeModule, requireOptionalNativeModule } from "expo";
import type { ConnectOutcome, SendOutcome, Usb, UsbDescription, UsbEvent } from "./types";

export type * from "./types";

/** Only Android lets applications use what is plugged in. */
declare class UsbModule extends NativeModule<{ onChange: (event: UsbEvent) => void }> {
  getAttachedDevices(): Promise<readonly UsbDescription[]>;
  getPeripherals(): Promise<readonly object[]>;
  obtainPermission(id: string): Promise<UsbDescription | null>;
  connect(id: string): Promise<ConnectOutcome>;
  disconnect(id: string): Promise<void>;
  send(id: string, text: string, milliseconds: number): Promise<SendOutcome>;
  read(id: string, milliseconds: number, length: number): Promise<string | null>;
}

const native = requireOptionalNativeModule<UsbModule>("KevraUsb");

export const usb: Usb = {
  isSupported: native !== null,
  getAttachedDevices: async () => (await native?.getAttachedDevices()) ?? [],
  getPeripherals: async () => native?.getPeripherals(),
  obtainPermission: async (deviceId) => (await native?.obtainPermission(deviceId)) ?? undefined,
  connect: async (deviceId) => (await native?.connect(deviceId)) ?? "DEVICE_NOT_FOUND",
  disconnect: async (deviceId) => native?.disconnect(deviceId),
  send: async (deviceId, text, milliseconds) =>
    (await native?.send(deviceId, text, milliseconds)) ?? "DEVICE_NOT_FOUND",
  read: async (deviceId, milliseconds, length) =>
    (await native?.read(deviceId, milliseconds, length)) ?? undefined,
  subscribe(listener) {
    const subscription = native?.addListener("onChange", listener);
    return () => subscription?.remove();
  },
};

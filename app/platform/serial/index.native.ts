import { NativeModule, requireOptionalNativeModule } from "expo";
import type { Serial } from "./types";

export type * from "./types";

interface SerialData {
  readonly id: string;
  readonly text: string;
}

/** The serial functions of the native module for USB. */
declare class UsbModule extends NativeModule<{ onSerialData: (data: SerialData) => void }> {
  stream(id: string, baudRate: number): Promise<void>;
  stopStream(id: string): Promise<void>;
}

const native = requireOptionalNativeModule<UsbModule>("KevraUsb");

export const serial: Serial = {
  stream({ deviceId, baudRate }, onData) {
    const subscription = native?.addListener("onSerialData", ({ id, text }) => {
      if (id === deviceId) onData(text);
    });
    // Fails for a device that was just pulled out. That can be ignored, since the end is reported by the USB facility.
    void native?.stream(deviceId, baudRate).catch(() => {});
    return () => {
      subscription?.remove();
      void native?.stopStream(deviceId).catch(() => {});
    };
  },
};

import { NativeModule, requireOptionalNativeModule } from "expo";
import type { Serial } from "./types";

export type * from "./types";

interface SerialData {
  readonly id: string;
  readonly text: string;
}

/** The same module that knows what is plugged in. */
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
    // A device that was just pulled out fails here. Its listener hears nothing more, which is all that it has to know.
    void native?.stream(deviceId, baudRate).catch(() => {});
    return () => {
      subscription?.remove();
      void native?.stopStream(deviceId).catch(() => {});
    };
  },
};

import { type NativeModule, requireOptionalNativeModule } from "expo";
import type { StartupTimes, SystemEvent, SystemInfo } from "./types";

export type * from "./types";

/** The application's native module. In builds without it, nothing here is known. */
interface SystemInfoModule extends InstanceType<
  typeof NativeModule<{ SYSTEM_INFO: (event: SystemEvent | null) => void }>
> {
  appStartupTimes(): Promise<StartupTimes>;
  getInstaller(): Promise<string | null>;
}

const native = requireOptionalNativeModule<SystemInfoModule>("SystemInfoModule");

export const systemInfo: SystemInfo = {
  async startupTimes() {
    if (!native) throw new Error("This build does not measure how it starts");
    return native.appStartupTimes();
  },
  installer: async () => (await native?.getInstaller()) ?? null,
  subscribe(listener) {
    const subscription = native?.addListener("SYSTEM_INFO", listener);
    return () => subscription?.remove();
  },
};

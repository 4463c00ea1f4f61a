import { type NativeModule, requireOptionalNativeModule } from "expo";
import type { Kiosk, LauncherVersion } from "./types";

export type * from "./types";

/** The launcher's native module, which only builds for the maker's tablets have. */
interface Tarvo extends NativeModule {
  checkIsTarvo(): Promise<boolean>;
  getLauncherVersion(): Promise<LauncherVersion | null>;
  hasInstallUnknownAppsPermission(): Promise<{ readonly canInstall: boolean }>;
  startLauncherDownload(): Promise<void>;
  openInstallUnknownAppsSettings(): Promise<void>;
  updateCheckViaLauncher(target: "kevra" | "launcher"): Promise<void>;
}

const native = requireOptionalNativeModule<Tarvo>("Tarvo");

export const kiosk: Kiosk = {
  isSupported: native !== null,
  isPresent: async () => (await native?.checkIsTarvo()) ?? false,
  getLauncherVersion: async () => (await native?.getLauncherVersion()) ?? null,
  updateCheckViaLauncher: async (target) => native?.updateCheckViaLauncher(target),
  canInstallApps: async () => (await native?.hasInstallUnknownAppsPermission())?.canInstall ?? false,
  startLauncherDownload: async () => native?.startLauncherDownload(),
  openInstallSettings: async () => native?.openInstallUnknownAppsSettings(),
};

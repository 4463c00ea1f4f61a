import type { Kiosk } from "./types";

export type * from "./types";

/** No browser runs beside the launcher. */
export const kiosk: Kiosk = {
  isSupported: false,
  isPresent: async () => false,
  getLauncherVersion: async () => null,
  updateCheckViaLauncher: async () => {},
  canInstallApps: async () => false,
  startLauncherDownload: async () => {},
  openInstallSettings: async () => {},
};

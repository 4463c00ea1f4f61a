import type { Kiosk } from "./types";

export type * from "./types";

const standard = { launcher: "3.4.0", canInstallApps: false };
let isPresent = false;
let state = standard;
let downloads = 0;

export const kiosk: Kiosk = {
  get isSupported() {
    return isPresent;
  },
  isPresent: async () => isPresent,
  getLauncherVersion: async () => (isPresent ? { name: state.launcher, code: 340 } : null),
  updateCheckViaLauncher: async () => {},
  canInstallApps: async () => state.canInstallApps,
  startLauncherDownload: async () => void (downloads += 1),
  openInstallSettings: async () => {},
};

export const testKiosk = {
  set(present: boolean, changes: Partial<typeof standard> = {}): void {
    isPresent = present;
    state = { ...standard, ...changes };
  },
  /** How often the launcher was downloaded since the last call. */
  takeDownloads(): number {
    const taken = downloads;
    downloads = 0;
    return taken;
  },
};

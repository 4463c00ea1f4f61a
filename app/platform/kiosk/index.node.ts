import type { Kiosk } from "./types";

export type * from "./types";

let isPresent = false;

export const kiosk: Kiosk = {
  isPresent: async () => isPresent,
  getLauncherVersion: async () => (isPresent ? { name: "3.4.0", code: 340 } : null),
  updateCheckViaLauncher: async () => {},
};

export const testKiosk = {
  set(present: boolean): void {
    isPresent = present;
  },
};

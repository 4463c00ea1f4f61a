import type { Kiosk } from "./types";

export type * from "./types";

/** No browser runs beside the launcher. */
export const kiosk: Kiosk = {
  isPresent: async () => false,
  getLauncherVersion: async () => null,
  updateCheckViaLauncher: async () => {},
};

import type { Kiosk } from "./types";

export type * from "./types";

/** The launcher answers through a module of its own, which is not part of this application yet. */
export const kiosk: Kiosk = {
  isPresent: async () => false,
  getLauncherVersion: async () => null,
  updateCheckViaLauncher: async () => {},
};

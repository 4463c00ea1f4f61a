import type { Updates } from "./types";

export type * from "./types";

/** What runs here is what was built. */
export const updates: Updates = {
  subscribe: () => () => {},
  runningPatch: async () => null,
  startWaiting: async () => {},
  check: async () => false,
  download: async () => {},
  install: async () => "unavailable",
};

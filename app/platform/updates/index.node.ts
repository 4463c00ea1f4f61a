import type { Updates } from "./types";

export type * from "./types";

/** Never finds an update: in Node the application only runs as it was built. */
export const updates: Updates = {
  subscribe: () => () => {},
  runningPatch: async () => null,
  finishUpdate: async () => {},
  check: async () => false,
  download: async () => {},
  install: async () => "unavailable",
};

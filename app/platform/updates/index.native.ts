import type { Updates } from "./types";

export type * from "./types";

export const updates: Updates = {
  subscribe: () => () => {},
  runningPatch: async () => null,
  // The system replaces the application by itself while it is closed.
  finishUpdate: async () => {},
  check: async () => false,
  download: async () => {},
  install: async () => "unavailable",
};

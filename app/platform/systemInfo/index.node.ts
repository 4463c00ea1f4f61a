import { createListeners } from "../listeners";
import type { SystemEvent, SystemInfo } from "./types";

export type * from "./types";

const events = createListeners<SystemEvent | null>();
let installer: string | null = null;

export const systemInfo: SystemInfo = {
  startupTimes: async () => ({
    appStartTime: performance.timeOrigin / 1000,
    startToMain: 0,
    startToLaunched: 0,
  }),
  installer: async () => installer,
  subscribe: events.add,
};

export const testSystemInfo = {
  tell: events.tell,
  setInstaller(name: string | null): void {
    installer = name;
  },
};

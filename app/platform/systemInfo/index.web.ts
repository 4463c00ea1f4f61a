import type { SystemInfo } from "./types";

export type * from "./types";

export const systemInfo: SystemInfo = {
  async startupTimes() {
    const [page] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
    if (!page) throw new Error("This browser does not measure how a page starts");
    return {
      appStartTime: performance.timeOrigin / 1000,
      startToMain: page.domInteractive / 1000,
      startToLaunched: page.domContentLoadedEventEnd / 1000,
    };
  },
  installer: async () => null,
  subscribe: () => () => {},
};

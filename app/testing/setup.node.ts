import dayjs from "dayjs";
import { afterAll, vi } from "vitest";

// A thread takes one file after the other. Each loads the application anew, and puts back what all of them share.
vi.resetModules();
const { fetch } = globalThis;
const { waitFor } = vi;
afterAll(async () => {
  vi.useRealTimers();
  // A language that a test has chosen may still be loading. The next file would have its dates in it.
  await vi.dynamicImportSettled();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  globalThis.fetch = fetch;
  vi.waitFor = waitFor;
  dayjs.locale("en");
});

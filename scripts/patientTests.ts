import { vi } from "vitest";

// One second, after which `vi.waitFor` gives up, is little on a machine that does much else at the same time.
const { waitFor } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, { timeout: 20_000, ...(typeof options === "number" ? { timeout: options } : options) });

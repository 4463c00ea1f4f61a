import { createFakeClock, type FakeClock } from "./fake";
import { systemClock } from "./system";
import type { Clock } from "./types";

export type * from "./types";

export type { FakeClock } from "./fake";

let current: Clock = systemClock;

export const clock: Clock = {
  now: () => current.now(),
  setTimeout: (callback, milliseconds) => current.setTimeout(callback, milliseconds),
  clearTimeout: (handle) => current.clearTimeout(handle),
  setInterval: (callback, milliseconds) => current.setInterval(callback, milliseconds),
  clearInterval: (handle) => current.clearInterval(handle),
};

const settle = () => new Promise<void>((resolve) => setImmediate(resolve));

export const testClock = {
  /** Stops time at `start`; from now on it passes only through the clock that this gives. */
  takeOver(start = 0): FakeClock {
    const fake = createFakeClock(start, settle);
    current = fake;
    return fake;
  },
  release(): void {
    current = systemClock;
  },
};

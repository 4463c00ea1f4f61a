import { clock } from "../../platform/clock";

/** Does the work when the device has nothing else to do, or after so many milliseconds. */
export const whenIdle = (work: () => void, longestWait?: number): void => {
  // Safari cannot tell when it is idle.
  if (typeof requestIdleCallback === "undefined") clock.setTimeout(work, 1);
  else requestIdleCallback(() => work(), { timeout: longestWait });
};

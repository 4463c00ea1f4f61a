import { nowInSeconds } from "./time";

let latest = nowInSeconds();

/** Somebody touches the device or types on it. */
export const noteActivity = (): void => {
  latest = nowInSeconds();
};

/**
 * Unix seconds. A plain value, since no screen is to be drawn anew for every touch. When the device's clock was set
 * back, the time since then counts anew: it must not wait until the old time comes again.
 */
export const getLastActivity = (): number => (latest = Math.min(latest, nowInSeconds()));

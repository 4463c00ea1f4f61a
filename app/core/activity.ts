import { nowInSeconds } from "./time";

let latest = nowInSeconds();

/** Somebody touches the device or types on it. */
export const noteActivity = (): void => {
  latest = nowInSeconds();
};

/** Unix seconds. A plain value, since no screen is to be drawn anew for every touch. */
export const getLastActivity = (): number => latest;

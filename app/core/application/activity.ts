import { clock } from "../../platform/clock";

let latest = clock.now();

/** To be called whenever somebody touches the device or types on it. */
export const noteActivity = (): void => {
  latest = clock.now();
};

/**
 * Seconds since the last touch. Asked for, since no screen is to be drawn anew for every touch. When the device's clock
 * was set back, the time counts anew: it must not wait until the old time comes again.
 */
export const getIdleSeconds = (): number => {
  latest = Math.min(latest, clock.now());
  return Math.floor((clock.now() - latest) / 1000);
};

import { clock } from "../../platform/clock";
import { createListeners } from "../../platform/listeners";

let latest = clock.now();
const listeners = createListeners<void>();

/** To be called while somebody may be there who touches nothing, as in front of a film. */
export const notePresence = (): void => {
  latest = clock.now();
};

/** To be called whenever somebody touches the device, types on it or measures with it. */
export const noteActivity = (): void => {
  notePresence();
  listeners.tell();
};

/** Calls the listener at each `noteActivity`. Gives the function that ends it. */
export const onActivity = listeners.add;

/**
 * Seconds since somebody was there. Asked for, since no screen is to be drawn anew for every touch. When the device's clock
 * was set back, the time counts anew: it must not wait until the old time comes again.
 */
export const getIdleSeconds = (): number => {
  latest = Math.min(latest, clock.now());
  return Math.floor((clock.now() - latest) / 1000);
};

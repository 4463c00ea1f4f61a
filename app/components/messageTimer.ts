import { clock, type TimerHandle } from "../platform/clock";

/** Takes away messages that pass by themselves. Tests on a busy machine let them stay longer. */
export const messageTimer = {
  start: (hide: () => void, milliseconds: number): TimerHandle => clock.setTimeout(hide, milliseconds),
};

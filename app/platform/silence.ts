import { clock, type TimerHandle } from "./clock";

interface Silence {
  /** To be called whenever something has come. */
  readonly broken: () => void;
  /** To be called at the end. */
  readonly stopWaiting: () => void;
}

/**
 * Calls `giveUp` when nothing has come for so many milliseconds. On a slow line, something comes all the time, and much
 * data may take hours.
 */
export function onSilence(milliseconds: number, giveUp: () => void): Silence {
  let timer: TimerHandle;
  const stopWaiting = () => clock.clearTimeout(timer);
  const broken = () => {
    stopWaiting();
    timer = clock.setTimeout(giveUp, milliseconds);
  };
  broken();
  return { broken, stopWaiting };
}

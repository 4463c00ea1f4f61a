import { CANCEL } from "redux-saga";
import { clock, type TimerHandle } from "../../platform/clock";

/** A task that is cancelled, or has no more use for the pause, leaves no timer behind. */
export const pause = (milliseconds: number): Promise<void> => {
  let timer: TimerHandle;
  const over = new Promise<void>((resolve) => (timer = clock.setTimeout(resolve, milliseconds)));
  return Object.assign(over, { [CANCEL]: () => clock.clearTimeout(timer) });
};

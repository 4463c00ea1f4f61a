import { CANCEL } from "redux-saga";
import { clock, type TimerHandle } from "../../platform/clock";

/** Waits for so many milliseconds. When a saga cancels the pause, its timer is cleared. */
export const pause = (milliseconds: number): Promise<void> => {
  let timer: TimerHandle;
  const over = new Promise<void>((resolve) => (timer = clock.setTimeout(resolve, milliseconds)));
  return Object.assign(over, { [CANCEL]: () => clock.clearTimeout(timer) });
};

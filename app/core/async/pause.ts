import { CANCEL } from "redux-saga";
import { clock, type TimerHandle } from "../../platform/clock";
import { followTime } from "./followTime";

/** Waits for so many milliseconds. When a saga cancels the pause, its timer is cleared. */
export const pause = (milliseconds: number): Promise<void> => {
  let timer: TimerHandle;
  const over = new Promise<void>((resolve) => (timer = clock.setTimeout(resolve, milliseconds)));
  return Object.assign(over, { [CANCEL]: () => clock.clearTimeout(timer) });
};

/** Like `pause`, but also over when somebody comes back to the application, for what has to be right for the present day. */
export const pauseOrReturn = (milliseconds: number): Promise<void> => {
  let end = () => {};
  const over = new Promise<void>((resolve) => {
    end = followTime(() => {
      end();
      resolve();
    }, milliseconds);
  });
  return Object.assign(over, { [CANCEL]: end });
};

import { clock, type TimerHandle } from "../../platform/clock";

export const pause = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => void clock.setTimeout(resolve, milliseconds));

export const runAfterOneSecond = (callback: () => void): TimerHandle => clock.setTimeout(callback, 1000);

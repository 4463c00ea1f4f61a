/*
 * Turns the platform clock's timer into a promise to await.
 */
import { clock } from "../platform/clock";

export const pause = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => void clock.setTimeout(resolve, milliseconds));

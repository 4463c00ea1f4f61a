import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../core/time";
import { isAnythingUnsaved } from "../router";

const LONGEST_DELAY = 3 * ONE_DAY_IN_SECONDS;

let delayedSince: number | null = null;

/**
 * Whether the application may start anew by itself. What somebody has begun and labels that wait to be printed don't
 * outlive that, so it is put off for them, but not for ever.
 */
export const mayRestart = (): boolean => {
  delayedSince = isAnythingUnsaved() ? (delayedSince ?? nowInSeconds()) : null;
  return delayedSince === null || nowInSeconds() - delayedSince >= LONGEST_DELAY;
};

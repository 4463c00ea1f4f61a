import { afterFirstScreen } from "../../core/async/firstScreen";
import type { RouteEntry } from "../../router";

/** Milliseconds. On a screen where nothing moves a browser may leave the idle waiting until the next tap. */
const LONGEST_WAIT = 200;
const untilIdle = () =>
  new Promise<void>((resolve) => void requestIdleCallback(() => resolve(), { timeout: LONGEST_WAIT }));

let waiting: readonly RouteEntry[] = [];
let isAtWork = false;

const bringAll = async (): Promise<void> => {
  isAtWork = true;
  await afterFirstScreen();
  // One after the other: a tap meanwhile finds the device free, and a slow line too.
  for (let next = waiting[0]; next; next = waiting[0]) {
    waiting = waiting.slice(1);
    if (!next.component.preload) continue;
    await untilIdle();
    await next.component.preload();
  }
  isAtWork = false;
};

/**
 * Brings the code of screens while nobody waits for anything, so that it is there at the first tap that leads to one. Those
 * of the screen that came last go first.
 */
export const preloadScreens = (routes: readonly RouteEntry[]): void => {
  waiting = [...routes, ...waiting.filter((route) => !routes.includes(route))];
  if (!isAtWork) void bringAll();
};

import { afterFirstScreen } from "../../core/async/firstScreen";
import { whenIdle } from "../../core/async/whenIdle";
import type { RouteEntry } from "../../router";

/** Milliseconds. When nothing moves on the screen, a browser may delay idle work until the next tap. */
const LONGEST_WAIT = 200;
const untilIdle = () => new Promise<void>((resolve) => whenIdle(resolve, LONGEST_WAIT));

let waiting: readonly RouteEntry[] = [];
let isAtWork = false;

const bringAll = async (): Promise<void> => {
  isAtWork = true;
  await afterFirstScreen();
  // One after the other, so that a tap meanwhile doesn't wait long, also on a slow connection.
  for (let next = waiting[0]; next; next = waiting[0]) {
    waiting = waiting.slice(1);
    if (!next.component.preload) continue;
    await untilIdle();
    await next.component.preload();
  }
  isAtWork = false;
};

/**
 * Loads the code of screens while the device is idle, so that the first tap to one opens it at once. The latest
 * screen's routes come first.
 */
export const preloadScreens = (routes: readonly RouteEntry[]): void => {
  waiting = [...routes, ...waiting.filter((route) => !routes.includes(route))];
  if (!isAtWork) void bringAll();
};

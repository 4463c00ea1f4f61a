import { afterFirstScreen } from "../../core/async/firstScreen";
import type { RouteEntry } from "../../router";

const untilIdle = () => new Promise<void>((resolve) => void requestIdleCallback(() => resolve()));

let coming: Promise<void> | undefined;

/** Brings the code of screens while nobody waits for anything, so that it is there at the first tap that leads to one. */
export const preloadScreens = (routes: readonly RouteEntry[]): void => {
  // One after the other: a tap meanwhile finds the device free, and a slow line too.
  for (const { component } of routes)
    if (component.preload) coming = (coming ?? afterFirstScreen()).then(untilIdle).then(component.preload);
};

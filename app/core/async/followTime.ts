import { appState } from "../../platform/appState";
import { clock } from "../../platform/clock";

/**
 * Calls `look` at intervals in milliseconds, and at once when somebody comes back to the application: timers stop while a
 * device sleeps, and the day may be another one. Gives the function that ends it.
 */
export const followTime = (look: () => void, interval: number): (() => void) => {
  const timer = clock.setInterval(look, interval);
  const unsubscribe = appState.subscribe((state) => {
    if (state === "active") look();
  });
  return () => {
    clock.clearInterval(timer);
    unsubscribe();
  };
};

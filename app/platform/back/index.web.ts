import type { Back } from "./types";

export type * from "./types";

/**
 * Each route has an entry of its own in the browser's history, so that its button goes one route back. Below the
 * first lies one more entry: whoever reaches it is put back on the first route and never leaves the application.
 */
interface Entry {
  /** Tells this run's entries from those that an earlier one left in the same tab. */
  readonly run: number;
  readonly position: number;
}

/** Browsers keep some fifty entries. Asked for an older one they go nowhere, and tell nobody. */
const FARTHEST = 20;

let run = performance.timeOrigin;
const listeners = new Set<(position: number) => boolean>();
let interceptors: readonly (() => void)[] = [];

let position = 0;
/** Until the first route is shown there is nothing to come back to, and the browser has enough to do. */
let hasEntry = false;
/** Going back takes the browser a moment; entries made meanwhile would land in the wrong place. */
let travelling = false;
const delayed: (() => void)[] = [];

const addEntry = (): void => {
  hasEntry = true;
  window.history.pushState({ run, position } satisfies Entry, "");
};

const renewEntries = (): void => beginAnew(position);

/**
 * Safari's Back passes over entries that were made without a tap, to the page before the application. There the next tap makes
 * them anew.
 */
const addUntappedEntry = (): void => {
  addEntry();
  if (navigator.vendor.startsWith("Apple"))
    window.addEventListener("click", renewEntries, { capture: true, once: true });
};

const ownEntry = (state: unknown): Entry | null =>
  typeof state === "object" && state !== null && "run" in state && state.run === run
    ? (state as Entry)
    : null;

const onPopState = ({ state }: PopStateEvent): void => {
  const entry = ownEntry(state);
  const before = position;
  position = entry?.position ?? 0;
  if (!entry) addUntappedEntry();
  if (travelling) {
    travelling = false;
    const steps = delayed.splice(0);
    for (const step of steps) step();
    return;
  }
  const interceptor = interceptors.at(-1);
  if (interceptor) {
    const isBack = position <= before;
    // The browser has gone already. The screen stays, so it has to return to where it was.
    moveTo(before);
    if (isBack) interceptor();
    return;
  }
  const target = entry || before > 0 ? position : -1;
  for (const listener of listeners) listener(target);
};

/** Above the old entries, which count as those of an earlier run from now on. */
const beginAnew = (next: number): void => {
  run += 1;
  position = 0;
  addEntry();
  moveTo(next);
};

const moveTo = (next: number): void => {
  if (!hasEntry) addUntappedEntry();
  if (travelling) {
    delayed.push(() => moveTo(next));
    return;
  }
  while (position < next) {
    position += 1;
    addEntry();
  }
  if (next === position) return;
  if (position - next > FARTHEST) {
    beginAnew(next);
    return;
  }
  travelling = true;
  window.history.go(next - position);
  position = next;
};

export const back: Back = {
  moveTo,
  subscribe(listener) {
    if (listeners.size === 0) window.addEventListener("popstate", onPopState);
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (listeners.size === 0) window.removeEventListener("popstate", onPopState);
    };
  },
  intercept(listener) {
    // The message about a failed start can open before there is a route.
    if (!hasEntry) addUntappedEntry();
    interceptors = [...interceptors, listener];
    return () => void (interceptors = interceptors.filter((other) => other !== listener));
  },
};

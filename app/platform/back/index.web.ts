import type { Back } from "./types";

export type * from "./types";

/**
 * Each route has an entry of its own in the browser's history, so that its button goes one route back. Below the
 * first lies one more entry: whoever reaches it is put back on the first route and never leaves the application.
 */
interface Entry {
  /** Tells the present entries from older ones in the same tab. */
  readonly run: number;
  /** That of the route, or -1 below the first one. */
  readonly position: number;
}

const isEntry = (state: unknown): state is Entry =>
  typeof state === "object" && state !== null && "run" in state && "position" in state;

/** Browsers keep some fifty entries. Asked for an older one they go nowhere, and tell nobody. */
const FARTHEST = 20;

const listeners = new Set<(position: number) => boolean>();
let interceptors: readonly (() => void)[] = [];

const [load] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
// Entries outlive the page that is loaded again. In a tab that was restored, each of them would load it once more.
const found: unknown = load?.type === "reload" ? window.history.state : null;
/** Where the application stands. */
let route = 0;
/** Where the browser stands. */
let { run, position }: Entry = isEntry(found) ? found : { run: performance.timeOrigin, position: -1 };
/** The last entry known to exist. Until the first route is shown there is none, and the browser has enough to do. */
let last = position;
/** Going to an entry takes the browser a moment; entries made meanwhile would land in the wrong place. */
let goal: number | undefined;
/**
 * Chromium's Back passes over all entries of a page that has added one between the last Back and the next tap. Until that tap
 * the browser may stand some entries behind the application.
 */
let mayAdd = true;
/**
 * Safari's Back passes over entries that were made without a tap, and Firefox's over those that nobody has tapped on, to the page
 * before the application. There the next tap makes them anew.
 */
let areUntapped = true;

const addEntries = (): void => {
  if (last < 0) window.history.replaceState({ run, position } satisfies Entry, "");
  while (position < route) {
    position += 1;
    window.history.pushState({ run, position } satisfies Entry, "");
  }
  last = position;
};

/** What the browser has counts as older entries from now on. */
const forgetEntries = (): void => {
  run += 1;
  position = -1;
  last = -1;
  goal = undefined;
};

const renewEntries = (): void => {
  forgetEntries();
  addEntries();
};

const onTap = (): void => {
  mayAdd = true;
  if (areUntapped && !navigator.vendor.startsWith("Google")) renewEntries();
  areUntapped = false;
};

const awaitTap = (): void => window.addEventListener("click", onTap, { capture: true, once: true });

/** Brings the browser to where the application stands. */
const follow = (): void => {
  if (goal !== undefined) return;
  if (last < 0 || (position < route && mayAdd)) return addEntries();
  const next = position < 0 ? 0 : Math.min(route, last);
  if (next === position) return;
  if (position - next > FARTHEST) return renewEntries();
  goal = next;
  // Who presses Back again below the first route is about to leave. Steps count from the page before then, and lead nowhere.
  if (position < 0 && "navigation" in window) window.navigation.forward();
  else window.history.go(next - position);
};

const onPopState = ({ state }: PopStateEvent): void => {
  const before = position;
  if (isEntry(state) && state.run === run) {
    position = state.position;
    last = Math.max(last, position);
  } else {
    forgetEntries();
    areUntapped = true;
  }
  const hasArrived = position === goal;
  goal = undefined;
  if (hasArrived) return follow();

  mayAdd = false;
  awaitTap();
  const interceptor = interceptors.at(-1);
  if (!interceptor) {
    const target = last < 0 ? -1 : route + position - before;
    for (const listener of listeners) listener(route > 0 ? Math.max(target, 0) : target);
  } else if (position <= before) interceptor();
  // The browser has gone already. Where the screen stays, it has to return.
  follow();
};

export const back: Back = {
  moveTo(next) {
    route = next;
    follow();
  },
  subscribe(listener) {
    if (listeners.size === 0) window.addEventListener("popstate", onPopState);
    awaitTap();
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (listeners.size === 0) window.removeEventListener("popstate", onPopState);
    };
  },
  intercept(listener) {
    // The message about a failed start can open before there is a route.
    follow();
    interceptors = [...interceptors, listener];
    return () => void (interceptors = interceptors.filter((other) => other !== listener));
  },
};

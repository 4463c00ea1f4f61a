import { back as systemBack } from "../platform/back";
import { createUnsaved, type Unsaved } from "./unsaved";

export interface Location {
  readonly pathname: string;
  /** With its "?", or empty. */
  readonly search: string;
  /** With its "#", or empty. */
  readonly hash: string;
  readonly state: unknown;
  /** Differs for each entry, also where the path is the same. */
  readonly key: string;
}

export type NavigationKind = "PUSH" | "REPLACE" | "POP";
type Listener = (location: Location, kind: NavigationKind) => void;

export interface History {
  readonly location: Location;
  /** The routes that the way back leads through, and the present one as the last. */
  readonly way: readonly Location[];
  /** What people are entering on the screen. The system's way back asks them before it leads away from there. */
  readonly unsaved: Unsaved;
  readonly push: (path: string, state?: unknown) => void;
  readonly replace: (path: string, state?: unknown) => void;
  /** One route back; on the first route nothing happens. */
  readonly goBack: () => void;
  /** Leads to the start of an area. What was opened in that area is closed, so that the way back leads out of it. */
  readonly goUp: (path: string) => void;
  /** Leads back to a route of the way, and shows the path there in its place. */
  readonly reopen: (past: Location, path: string, state?: unknown) => void;
  /**
   * The system's way back does this as long as it is there, for a screen whose own arrow does not lead to the route
   * before. The one that came last counts.
   */
  readonly takeBack: (leave: () => void) => () => void;
  /** Opens the path as the first route: there is no way back to what was shown before. */
  readonly startAt: (path: string) => void;
  readonly listen: (listener: Listener) => () => void;
}

/** Where the application stands until it knows what to show. Nobody wants to come back to it. */
const NOWHERE = "/";

const areaOf = (location: Location | undefined): string | undefined => location?.pathname.split("/")[1];

const PARTS = /^([^?#]*)(\?[^#]*)?(#.*)?$/s;

type WayBack = Pick<typeof systemBack, "moveTo" | "subscribe">;

/** For a pop-up with routes of its own. */
export const NO_WAY_BACK: WayBack = { moveTo: () => {}, subscribe: () => () => {} };

/** A stack of routes in memory. The application's own is tied to the system's way back. */
export const createHistory = (back: WayBack = systemBack): History => {
  const listeners = new Set<Listener>();
  const unsaved = createUnsaved();
  let made = 0;

  const locationOf = (path: string, state?: unknown): Location => {
    const [, pathname = "", search = "", hash = ""] = PARTS.exec(path) ?? [];
    made += 1;
    return { pathname: pathname || NOWHERE, search, hash, state, key: String(made) };
  };

  let location = locationOf(NOWHERE);
  let entries: readonly Location[] = [location];
  let position = 0;
  let waysBack: readonly (() => void)[] = [];

  const show = (next: Location, kind: NavigationKind): void => {
    location = next;
    back.moveTo(position);
    for (const listener of listeners) listener(next, kind);
  };

  const goTo = (target: number): boolean => {
    const next = entries[target];
    if (next && target !== position) {
      position = target;
      show(next, "POP");
      return true;
    }
    // A browser still knows the way forward to what was closed.
    back.moveTo(position);
    return false;
  };

  const replace = (path: string, state?: unknown): void => {
    const next = locationOf(path, state);
    entries = entries.with(position, next);
    show(next, "REPLACE");
  };

  const openAt = (target: number, next: Location): void => {
    position = target;
    entries = [...entries.slice(0, target), next];
    show(next, "REPLACE");
  };

  back.subscribe((target) => {
    const leave = target < position ? waysBack.at(-1) : undefined;
    if (!leave && !(unsaved.isThere() && entries[target])) return goTo(target);
    back.moveTo(position);
    if (leave) leave();
    else unsaved.leave(() => void goTo(target));
    return true;
  });

  return {
    get location() {
      return location;
    },
    get way() {
      return entries.slice(0, position + 1);
    },
    unsaved,
    push(path, state) {
      if (location.pathname === NOWHERE) return replace(path, state);
      const next = locationOf(path, state);
      position += 1;
      entries = [...entries.slice(0, position), next];
      show(next, "PUSH");
    },
    replace,
    goBack: () => void goTo(position - 1),
    goUp(path) {
      const next = locationOf(path);
      let start = position;
      while (areaOf(entries[start - 1]) === areaOf(next)) start -= 1;
      openAt(start, next);
    },
    reopen: (past, path, state) => openAt(entries.indexOf(past), locationOf(path, state)),
    takeBack(leave) {
      waysBack = [...waysBack, leave];
      return () => void (waysBack = waysBack.filter((other) => other !== leave));
    },
    startAt: (path) => openAt(0, locationOf(path)),
    listen(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
};

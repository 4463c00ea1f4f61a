import { back as systemBack } from "../platform/back";
import { createUnsaved, type Unsaved } from "./unsaved";

export interface Location {
  readonly pathname: string;
  /** The query with its "?", or an empty text. */
  readonly search: string;
  /** The fragment with its "#", or an empty text. */
  readonly hash: string;
  readonly state: unknown;
  /** Different for each entry, even with the same path. */
  readonly key: string;
}

export type NavigationKind = "PUSH" | "REPLACE" | "POP";
type Listener = (location: Location, kind: NavigationKind) => void;

export interface History {
  readonly location: Location;
  /** The routes from the first to the present one. */
  readonly way: readonly Location[];
  /** What people are entering on the screen. The system's Back asks before that is lost. */
  readonly unsaved: Unsaved;
  readonly push: (path: string, state?: unknown) => void;
  readonly replace: (path: string, state?: unknown) => void;
  /** Goes to the route before. On the first one it does nothing. */
  readonly goBack: () => void;
  /** Opens the start of an area and drops the steps within it, so that Back leads out of the area. */
  readonly goUp: (path: string) => void;
  /** Goes back to an earlier route, and opens this path in its place. */
  readonly reopen: (past: Location, path: string, state?: unknown) => void;
  /**
   * Has the system's Back call `leave` in place of going to the route before. The latest call counts. Gives the
   * function that ends it.
   */
  readonly takeBack: (leave: () => void) => () => void;
  /** Opens the path as the first route, with nothing before it. */
  readonly startAt: (path: string) => void;
  /** Goes to the last route of a way that was left before, so that Back leads along it again. */
  readonly resume: (way: readonly Location[]) => void;
  readonly listen: (listener: Listener) => () => void;
}

/** The path before the first screen is known. No step back leads to it. */
const NOWHERE = "/";

const areaOf = (location: Location | undefined): string | undefined => location?.pathname.split("/")[1];

const PARTS = /^([^?#]*)(\?[^#]*)?(#.*)?$/s;

type WayBack = Pick<typeof systemBack, "moveTo" | "subscribe">;

/** For pop-ups with routes of their own, which the system's Back doesn't know. */
export const NO_WAY_BACK: WayBack = { moveTo: () => {}, subscribe: () => () => {} };

/** Keeps routes in memory. That of the application is connected to the system's Back. */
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
    // The browser's Forward can lead to a closed route, so the browser is put back to the present one.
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
    resume(way) {
      entries = way;
      position = -1;
      goTo(way.length - 1);
    },
    listen(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
};

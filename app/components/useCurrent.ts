import { useCallback, useSyncExternalStore } from "react";
import { followTime } from "../core/async/followTime";
import { useTranslationListener } from "./useTranslationListener";

interface Pace {
  readonly followers: Set<() => void>;
  readonly end: () => void;
}

const paces = new Map<number, Pace>();

const begin = (interval: number): Pace => {
  const followers = new Set<() => void>();
  const end = followTime(() => followers.forEach((look) => look()), interval);
  const pace = { followers, end };
  paces.set(interval, pace);
  return pace;
};

/** All rows of a list share one timer, which runs only while there are any. */
const follow = (interval: number, look: () => void): (() => void) => {
  const { followers, end } = paces.get(interval) ?? begin(interval);
  followers.add(look);
  return () => {
    followers.delete(look);
    if (followers.size > 0) return;
    end();
    paces.delete(interval);
  };
};

/**
 * The present result of a function that depends on the time. Draws the component again only when the result or the
 * language has changed.
 */
export const useCurrent = <Value extends string | boolean>(read: () => Value, interval: number): Value => {
  useTranslationListener();
  const subscribe = useCallback((look: () => void) => follow(interval, look), [interval]);
  return useSyncExternalStore(subscribe, read);
};

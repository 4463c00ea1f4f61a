import { useCallback, useLayoutEffect, useRef } from "react";

/**
 * A function that stays the same at each drawing, and calls the latest `handler`. For memoised children, and for
 * timers.
 */
export const useStable = <Args extends readonly unknown[], Result>(handler: (...args: Args) => Result) => {
  const latest = useRef(handler);
  useLayoutEffect(() => {
    latest.current = handler;
  });
  return useCallback((...args: Args) => latest.current(...args), []);
};

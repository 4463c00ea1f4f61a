import { useCallback, useLayoutEffect, useRef } from "react";

/** The same function at each drawing, which does what the latest one would: for memoised children, and for timers. */
export const useStable = <Args extends readonly unknown[], Result>(handler: (...args: Args) => Result) => {
  const latest = useRef(handler);
  useLayoutEffect(() => {
    latest.current = handler;
  });
  return useCallback((...args: Args) => latest.current(...args), []);
};

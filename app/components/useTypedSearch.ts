import { useEffect, useRef } from "react";
import { clock, type TimerHandle } from "../platform/clock";
import { useStable } from "./useStable";

/** Milliseconds after the last key until the search begins. */
const TYPING_PAUSE = 500;

/** A search waits for a pause in the typing, unless it is over. */
export const useTypedSearch = (search: (text: string) => void): ((text: string) => void) => {
  const timer = useRef<TimerHandle>(undefined);
  useEffect(() => () => clock.clearTimeout(timer.current), []);
  return useStable((text) => {
    clock.clearTimeout(timer.current);
    timer.current = clock.setTimeout(() => search(text), text === "" ? 0 : TYPING_PAUSE);
  });
};

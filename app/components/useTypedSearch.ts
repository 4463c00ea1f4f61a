import { useEffect, useRef } from "react";
import { clock, type TimerHandle } from "../platform/clock";
import { useStable } from "./useStable";

/** Milliseconds after the last key until the search begins. */
const TYPING_PAUSE = 500;

/**
 * Gives a function for each change of a search field. It searches when the typing pauses, or at once when the field was
 * emptied.
 */
export const useTypedSearch = (search: (text: string) => void): ((text: string) => void) => {
  const timer = useRef<TimerHandle>(undefined);
  useEffect(() => () => clock.clearTimeout(timer.current), []);
  return useStable((text) => {
    clock.clearTimeout(timer.current);
    timer.current = clock.setTimeout(() => search(text), text === "" ? 0 : TYPING_PAUSE);
  });
};

import { useEffect, useState } from "react";
import { clock } from "../../../platform/clock";
import { TYPING_PAUSE } from "../../../platform/taps";
import type { Entry } from "./entry";

/** Milliseconds in which the pad then fades, so that nobody aims at a key as it goes. */
export const FADING = 500;

/**
 * Closes the pad once an answer needs the list below, but under nobody's fingers, and never with a number on it. Any key keeps
 * it open.
 */
export const useLeaveWhenQuiet = (entry: Entry, close: () => void) => {
  const [isListNeeded, setIsListNeeded] = useState(false);
  const [isFading, setIsFading] = useState(false);
  useEffect(() => {
    if (!isListNeeded || (entry.isDirty && entry.text !== "")) return undefined;
    let timer = clock.setTimeout(() => {
      setIsFading(true);
      timer = clock.setTimeout(close, FADING);
    }, TYPING_PAUSE);
    return () => {
      clock.clearTimeout(timer);
      setIsFading(false);
    };
  }, [isListNeeded, entry, close]);
  return { leaveForList: () => setIsListNeeded(true), isFading };
};

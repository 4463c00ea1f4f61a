import { useRef } from "react";
import { clock } from "../platform/clock";

/** Milliseconds. Wet hands tap twice within them; whoever takes something back has first seen what their tap did. */
export const AT_ONCE = 500;

/**
 * For what a second tap takes back: one that follows at once on the same choice does nothing. One on another choice
 * counts.
 */
export const useSingleTap = <Choice = void>(act: (choice: Choice) => void): ((choice: Choice) => void) => {
  const last = useRef<{ readonly choice: Choice; readonly at: number }>(null);
  return (choice) => {
    const at = clock.now();
    const { current } = last;
    const passed = current && current.choice === choice ? at - current.at : AT_ONCE;
    last.current = { choice, at };
    // Somebody may have set the clock back.
    if (passed < 0 || passed >= AT_ONCE) act(choice);
  };
};

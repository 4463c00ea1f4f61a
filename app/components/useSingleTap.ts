import { useRef } from "react";
import { clock } from "../platform/clock";

/** Milliseconds. Wet hands tap twice within them; whoever takes something back has first seen what their tap did. */
const AT_ONCE = 500;

/** Whether a tap that comes now still belongs to that moment. Not where somebody has set the clock back since. */
export const followsAtOnce = (moment: number): boolean => {
  const passed = clock.now() - moment;
  return passed >= 0 && passed < AT_ONCE;
};

/**
 * For what a second tap takes back: one that follows at once on the same choice does nothing. One on another choice
 * counts.
 */
export const useSingleTap = <Choice = void>(act: (choice: Choice) => void): ((choice: Choice) => void) => {
  const last = useRef<{ readonly choice: Choice; readonly at: number }>(null);
  return (choice) => {
    const { current } = last;
    last.current = { choice, at: clock.now() };
    const isRepeated = current !== null && current.choice === choice && followsAtOnce(current.at);
    if (!isRepeated) act(choice);
  };
};

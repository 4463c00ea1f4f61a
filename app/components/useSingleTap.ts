import { useRef } from "react";
import type { GestureResponderEvent } from "react-native";
import { clock } from "../platform/clock";
import { AT_ONCE } from "../platform/taps";

/** Whether a tap now comes so soon after `moment` that it is an accident. False if the clock was set back since. */
export const followsAtOnce = (moment: number): boolean => {
  const passed = clock.now() - moment;
  return passed >= 0 && passed < AT_ONCE;
};

/**
 * For controls on which a second tap undoes the first, such as a star. A second tap that follows at once on the same
 * choice does nothing.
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

/**
 * For the key that leads to the next number on the same pad: a second tap that follows at once skips none, unless something was
 * typed between them. The time of the finger counts, since the first tap can keep the page busy.
 */
export const useNextKey = (goOn: () => void) => {
  const pressedAt = useRef<number>(null);
  return {
    pressNext: ({ timeStamp }: GestureResponderEvent): void => {
      const isRepeated = pressedAt.current !== null && timeStamp - pressedAt.current < AT_ONCE;
      pressedAt.current = timeStamp;
      if (!isRepeated) goOn();
    },
    /** Called with each key that types. */
    noteKey: (): void => void (pressedAt.current = null),
  };
};

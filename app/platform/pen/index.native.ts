import { useRef, useState } from "react";
import type { GestureResponderEvent, NativeTouchEvent } from "react-native";
import { Fingers } from "./Fingers";
import type { UsePen } from "./types";

export type { Place } from "./types";

const placeOf = ({ locationX, locationY }: NativeTouchEvent) => ({ x: locationX, y: locationY });

export const usePen: UsePen = (pen, isInUse) => {
  const [fingers] = useState(() => new Fingers());
  const view = useRef<number>(undefined);
  /** Those on the view: it also hears of a hand beside it. */
  const touchesOf = ({ nativeEvent }: GestureResponderEvent) =>
    nativeEvent.changedTouches.filter(({ target }) => target === view.current);
  return {
    onStartShouldSetResponder: () => isInUse,
    onResponderGrant({ nativeEvent }) {
      view.current = nativeEvent.target;
      // On Android, what scrolls around the view would take the finger otherwise.
      return true;
    },
    onResponderStart: (event) =>
      touchesOf(event).forEach((touch) => fingers.touch(touch.identifier, placeOf(touch), pen)),
    onResponderMove: (event) =>
      touchesOf(event).forEach((touch) => fingers.move(touch.identifier, [placeOf(touch)], pen)),
    onResponderEnd: (event) => touchesOf(event).forEach(({ identifier }) => fingers.lift(identifier)),
    // Keeps the touch, or the dialog around it would scroll away under the finger.
    onResponderTerminationRequest: () => false,
  };
};

import { useRef, useState } from "react";
import type { PointerEvent, ViewStyle } from "react-native";
import { Fingers } from "./Fingers";
import { keepFlicks } from "./keepFlicks.web";
import type { UsePen } from "./types";

export type { Place } from "./types";

const placeOf = ({ nativeEvent: { offsetX, offsetY } }: PointerEvent) => ({ x: offsetX, y: offsetY });

export const usePen: UsePen = (pen, isInUse) => {
  const [fingers] = useState(() => new Fingers());
  const first = useRef<() => void>(undefined);
  const lift = ({ nativeEvent }: PointerEvent) => fingers.lift(nativeEvent.pointerId);
  return {
    ref: keepFlicks,
    // React Native for Web hears of one view at a time. Where the hand rests on another one, only pointers tell of the finger.
    onPointerDown(event) {
      const { pointerId, pointerType, isPrimary, button } = event.nativeEvent;
      if (!isInUse || button !== 0) return;
      (event.currentTarget as unknown as Element).setPointerCapture(pointerId);
      const place = placeOf(event);
      const touch = () => fingers.touch(pointerId, place, pen);
      // A stylus is always the first of its kind, also beside a hand.
      const isAlone = isPrimary && pointerType !== "pen";
      first.current = isAlone ? touch : undefined;
      if (!isAlone) touch();
    },
    // A second tap that was meant for what was here before doesn't get this far.
    onResponderGrant: () => first.current?.(),
    onPointerMove: (event) => fingers.move(event.nativeEvent.pointerId, [placeOf(event)], pen),
    onPointerUp: lift,
    onPointerCancel: lift,
    onStartShouldSetResponder: () => isInUse,
    // Keeps the touch, or the dialog around it would scroll away under the finger.
    onResponderTerminationRequest: () => false,
    style: NO_SCROLLING,
  };
};

const NO_SCROLLING = { touchAction: "none" } as ViewStyle;

import { type Ref, useRef, useState } from "react";
import { type PointerEvent, ScrollView, type ScrollViewInstance, type ScrollViewProps } from "react-native";

/** How many points a hand that turns the mouse's wheel may move the mouse without meaning anything by it. */
const TREMBLING = 8;

/** Where people mostly point with a mouse, or with what acts like one. Only a browser knows. */
const pointsWithMouse = (): boolean =>
  typeof matchMedia !== "undefined" && matchMedia("(pointer: fine)").matches;

interface Props extends ScrollViewProps {
  readonly ref: Ref<ScrollViewInstance>;
}

/**
 * Follows the mouse's wheel only once somebody has moved the mouse there or pressed. What the page has brought under the
 * mouse would otherwise take the next turn of whoever scrolls the page. Fingers always mean what they touch.
 */
export const MeantScrollView = ({ scrollEnabled = true, ...rest }: Props) => {
  // Not from the start, since a browser tells too late what has come to lie under the mouse.
  const [isMeant, setMeant] = useState(() => !pointsWithMouse());
  /** How far the mouse has moved here. */
  const way = useRef({ x: 0, y: 0 });
  const forget = ({ nativeEvent }: PointerEvent) => {
    if (nativeEvent.pointerType !== "mouse") return;
    way.current = { x: 0, y: 0 };
    setMeant(false);
  };
  const handlers = {
    onPointerEnter: forget,
    onPointerLeave: forget,
    onPointerDown: () => setMeant(true),
    onPointerMove({ nativeEvent }: PointerEvent) {
      // Missing in React Native's type. Its places alone don't tell that a mouse has come here from afar in one move.
      const { movementX, movementY } = nativeEvent as object as MouseEvent;
      const { x, y } = way.current;
      way.current = { x: x + movementX, y: y + movementY };
      if (Math.hypot(way.current.x, way.current.y) >= TREMBLING) setMeant(true);
    },
  };
  // In a component of its own, so that the many rows aren't drawn anew for each mouse that passes.
  return <ScrollView {...rest} {...handlers} scrollEnabled={scrollEnabled && isMeant} />;
};

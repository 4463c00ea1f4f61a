import { useRef } from "react";
import type { PressableProps } from "react-native";

/** Props of something that can be held. A browser would press what a long press has put under the finger. */
export const useHold = (
  onLongPress: PressableProps["onLongPress"],
): Pick<PressableProps, "onLongPress" | "onTouchStart" | "onTouchEnd"> => {
  const isHeld = useRef(false);
  if (!onLongPress) return {};
  return {
    onLongPress(event) {
      isHeld.current = true;
      onLongPress(event);
    },
    onTouchStart: () => void (isHeld.current = false),
    onTouchEnd: (event) => isHeld.current && event.preventDefault(),
  };
};

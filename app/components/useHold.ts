import { useRef } from "react";
import type { PressableProps } from "react-native";

/** Props of something whose long press opens a pop-up. A browser would press what that has put under the finger. */
export const useHold = (
  onLongPress: (() => void) | undefined,
): Pick<PressableProps, "onLongPress" | "onTouchStart" | "onTouchEnd"> => {
  const isHeld = useRef(false);
  if (!onLongPress) return {};
  return {
    onLongPress() {
      isHeld.current = true;
      onLongPress();
    },
    onTouchStart: () => void (isHeld.current = false),
    onTouchEnd: (event) => isHeld.current && event.preventDefault(),
  };
};

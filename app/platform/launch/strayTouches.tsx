import { type ComponentType, createElement } from "react";
import { type GestureResponderEvent, type HostInstance, View } from "react-native";
import { isSecondTap, type Tap } from "../taps";

/**
 * Does for touches what `strayTaps.web.ts` does for the clicks that follow them in a browser: a signature begins with the
 * touch, and in the device application everything does. Nothing tells which control a finger is on, only the text or area that
 * it touches: that has to be where it was, beside or around what is touched now.
 */
export const dropStrayTouches = (Root: ComponentType): ComponentType => {
  let last: (Tap & { readonly touched: HostInstance; readonly name: string }) | undefined;
  const takeStray = ({ target: touched, nativeEvent }: GestureResponderEvent): boolean => {
    if (typeof touched !== "object") return false;
    const { pageX: x, pageY: y, timestamp: at } = nativeEvent;
    const tap = { x, y, at, touched, name: touched.textContent };
    const isThere = () => last?.touched.parentElement?.parentElement?.contains(touched);
    if (last && isSecondTap(last, tap) && !isThere()) {
      if (last.name !== tap.name) last = { ...last, at: tap.at };
      return true;
    }
    last = tap;
    return false;
  };
  return () => (
    <View style={{ flex: 1 }} onStartShouldSetResponderCapture={takeStray}>
      {createElement(Root)}
    </View>
  );
};

import { type ComponentType, createElement } from "react";
import { type GestureResponderEvent, type HostInstance, View } from "react-native";
import { isNumberKey, isSecondTap, noteTap, type Tap } from "../taps";

/**
 * Does for touches what `strayTaps.web.ts` does for the clicks that follow them in a browser: a signature begins with the
 * touch, and in the device application everything does. Nothing tells which control a finger is on, only the text or area that
 * it touches: that has to be where it was, beside or around what is touched now. A digit passes for a key of a pad.
 */
export const dropStrayTouches = (Root: ComponentType): ComponentType => {
  let last: (Tap & { readonly touched: HostInstance; readonly name: string }) | undefined;
  const takeStray = ({ target: touched, nativeEvent }: GestureResponderEvent): boolean => {
    if (typeof touched !== "object") return false;
    const { pageX: x, pageY: y, timestamp: at } = nativeEvent;
    const isTypedOn = noteTap(at);
    if (isTypedOn) return true;
    const name = touched.textContent;
    const tap = { x, y, at, touched, name, isNumberKey: isNumberKey(name) };
    const isThere = () => last?.touched.parentElement?.parentElement?.contains(touched);
    if (last && isSecondTap(last, tap) && !isThere()) {
      if (!tap.isNumberKey && last.name !== name) last = { ...last, at: tap.at };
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

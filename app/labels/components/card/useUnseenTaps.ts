import { useEffect, useRef } from "react";
import type { GestureResponderEvent } from "react-native";
import { useSelector } from "react-redux";
import { selectSearchString } from "../../state/labels";

/** Milliseconds in which nobody has seen yet what a search has brought under their finger. */
const UNSEEN = 250;

/**
 * Tells the taps that were meant for what stood in the place of a tile before a search brought it there. Lists draw a tile anew
 * where it has moved. The time of the finger counts, as a busy page hears of it later.
 */
export const useUnseenTaps = () => {
  const isSearching = useSelector(selectSearchString) !== "";
  const paintedAt = useRef(Infinity);
  const isTooEarly = useRef(false);
  useEffect(() => {
    // The first of these frames paints the tile, which takes a while on a slow device.
    requestAnimationFrame(() => requestAnimationFrame(() => (paintedAt.current = performance.now())));
  }, []);
  const isUnseen = ({ timeStamp }: GestureResponderEvent): boolean =>
    isSearching && timeStamp - paintedAt.current < UNSEEN;
  return {
    isUnseen,
    /** Takes a finger that comes down within the time from the tile, which would hear of a long press too. */
    onStartShouldSetResponderCapture: isUnseen,
    /** Such a finger also begins the time anew, since wet hands tap twice. */
    onTouchStart: (event: GestureResponderEvent) => {
      isTooEarly.current = isUnseen(event);
      if (isTooEarly.current) paintedAt.current = Math.max(paintedAt.current, event.timeStamp);
    },
    /** However late it lifts, a browser sends no click for it. */
    onTouchEnd: (event: GestureResponderEvent) => {
      if (isTooEarly.current && event.cancelable) event.preventDefault();
    },
  };
};

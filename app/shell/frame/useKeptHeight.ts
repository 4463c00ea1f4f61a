import { useState } from "react";
import { TEXT_SCALE, useDimensions } from "../../components";

/** Points. The keyboard of a small device leaves a lower window, which bars and buttons would fill. */
const LOWEST_WINDOW = 250 * TEXT_SCALE;
/** For a window that was never higher: about that of a phone on its side. */
const LEAST_HEIGHT = 384 * TEXT_SCALE;

/**
 * The height that the page keeps in so low a window, where it scrolls: that from before the keyboard came, so that nothing
 * on it moves. Undefined where there is room.
 */
export const useKeptHeight = (): number | undefined => {
  const { height } = useDimensions();
  const room = Math.max(height, LEAST_HEIGHT);
  const [kept, setKept] = useState(room);
  const isLow = height < LOWEST_WINDOW;
  if (!isLow && kept !== room) setKept(room);
  return isLow ? kept : undefined;
};

/*
 * Turns touches, wheel movements and keys into a zoom, and draws the children moved and scaled by
 * it. The calculation is left to change and follow; this component supplies the frame's size, the
 * points and the factor. The size and the last finger positions are refs, because changing them
 * needs no new render, while the zoom is state. The size is 0 by 0 until the first layout.
 */
import { type ReactNode, useRef, useState } from "react";
import {
  type GestureResponderEvent,
  type KeyDownEvent,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { type Point, WHOLE, type Zoom, change, follow } from "./zoom";

interface Props {
  readonly accessibilityLabel: string;
  readonly children: ReactNode;
}

/**
 * A factor multiplies the scale, and x and y move the picture in pixels. The arrows move it the
 * opposite way: ArrowLeft pushes it 80 to the right, which uncovers what lies to the left. Minus
 * exactly undoes plus.
 */
const KEYS: Readonly<Record<string, { readonly factor?: number; readonly x?: number; readonly y?: number }>> =
  {
    "+": { factor: 1.5 },
    "=": { factor: 1.5 },
    "-": { factor: 1 / 1.5 },
    ArrowLeft: { x: 80 },
    ArrowRight: { x: -80 },
    ArrowUp: { y: 80 },
    ArrowDown: { y: -80 },
  };

interface Wheel {
  readonly nativeEvent: { readonly deltaY: number; readonly offsetX: number; readonly offsetY: number };
}

const fingersOf = ({ nativeEvent: { touches } }: GestureResponderEvent): readonly Point[] =>
  touches.map(({ locationX, locationY }) => ({ x: locationX, y: locationY }));

/** Lets people look closer: with two fingers, the wheel, or plus, minus and the arrow keys. */
export const ZoomView = ({ accessibilityLabel, children }: Props) => {
  const frame = useRef({ width: 0, height: 0 });
  const fingers = useRef<readonly Point[]>([]);
  // A point p of the content is drawn at x + scale * p, because scaling starts from the top left
  // corner. With x = -100 and scale 2, the point 150 appears at 200.
  const [zoom, setZoom] = useState<Zoom>(WHOLE);

  const track = (event: GestureResponderEvent) => {
    // Both lists are held in constants, since the updater may run after the ref has already moved
    // on to the next event.
    const before = fingers.current;
    const after = fingersOf(event);
    fingers.current = after;
    setZoom((current) => follow(current, frame.current, before, after));
  };
  const press = (event: KeyDownEvent) => {
    const { factor, x = 0, y = 0 } = KEYS[event.nativeEvent.key] ?? {};
    // Other keys, such as Tab, keep their usual effect. For those handled here, preventDefault
    // stops the page from scrolling as well.
    if (factor === undefined && x === 0 && y === 0) return;
    event.preventDefault();
    const { width, height } = frame.current;
    const centre = { x: width / 2, y: height / 2 };
    // The move is given as two points: in a frame of 400 by 300, ArrowLeft goes from (200, 150) to
    // (280, 150). For plus and minus both are the centre.
    setZoom((current) =>
      change(current, frame.current, centre, { x: centre.x + x, y: centre.y + y }, factor),
    );
  };
  const onWheel = ({ nativeEvent: { deltaY, offsetX, offsetY } }: Wheel) => {
    const point = { x: offsetX, y: offsetY };
    // The exponential makes equal turns cancel out: a deltaY of -100 gives about 1.40 and 100
    // about 0.72, whose product is 1.
    setZoom((current) => change(current, frame.current, point, point, Math.exp(-deltaY / 300)));
  };
  return (
    <View
      {...{ onWheel }}
      role="group"
      aria-label={accessibilityLabel}
      tabIndex={0}
      onKeyDown={press}
      onLayout={({ nativeEvent }) => {
        // The new size has to be stored first, because the update below reads it.
        frame.current = nativeEvent.layout;
        // Turned, the device may show less of the picture than it could.
        setZoom((current) => change(current, frame.current, WHOLE, WHOLE));
      }}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={(event) => {
        fingers.current = fingersOf(event);
      }}
      onResponderStart={(event) => {
        // Runs for each further finger too. Starting from the new set keeps the next move from
        // being compared with positions that lack that finger.
        fingers.current = fingersOf(event);
      }}
      onResponderMove={track}
      style={styles.frame}
    >
      <View
        style={[
          styles.content,
          { transform: [{ translateX: zoom.x }, { translateY: zoom.y }, { scale: zoom.scale }] },
        ]}
      >
        {children}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  // Touches are told by their place in the frame, so that nothing in it may take them.
  frame: { flex: 1, overflow: "hidden", userSelect: "none", ...({ touchAction: "none" } as ViewStyle) },
  content: { flex: 1, transformOrigin: "0 0", pointerEvents: "none" },
});

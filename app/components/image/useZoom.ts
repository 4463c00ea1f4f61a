import { useRef, useState } from "react";
import type { GestureResponderEvent, KeyDownEvent, ViewProps } from "react-native";
import { type Frame, type Point, type Zoom, change, follow, getWhole } from "./zoom";

/** A frame in the view that is touched. */
interface PlacedFrame extends Frame {
  readonly left?: number;
  readonly top?: number;
  /**
   * How many points on the screen are one unit of the frame, for a frame that shows the same part of the picture at
   * every size.
   */
  readonly unit?: number;
}

const STEP = 80;
const FACTOR = 1.5;
const MOVES: Readonly<Record<string, Point>> = {
  ArrowLeft: { x: STEP, y: 0 },
  ArrowRight: { x: -STEP, y: 0 },
  ArrowUp: { x: 0, y: STEP },
  ArrowDown: { x: 0, y: -STEP },
};
const FACTORS: Readonly<Record<string, number>> = { "+": FACTOR, "=": FACTOR, "-": 1 / FACTOR };

interface Wheel {
  readonly nativeEvent: { readonly deltaY: number; readonly offsetX: number; readonly offsetY: number };
}

interface Zooming {
  readonly zoom: Zoom;
  readonly zoomIn: () => void;
  readonly zoomOut: () => void;
  /** For the view that is touched. Nothing in it may take touches, which are told by their place in it. */
  readonly handlers: ViewProps;
}

/** Moves a picture in its frame and enlarges it: with fingers, the mouse and its wheel, or plus, minus and the arrow keys. */
export const useZoom = (frame: PlacedFrame): Zooming => {
  const { width, height, left = 0, top = 0, unit = 1 } = frame;
  const fingers = useRef<readonly Point[]>([]);
  const [chosen, setChosen] = useState<Zoom | null>(null);
  // The picture has to fill its frame again when that has changed, as when the device is turned.
  const settle = (zoom: Zoom | null): Zoom =>
    zoom ? change(zoom, frame, { x: 0, y: 0 }, { x: 0, y: 0 }) : getWhole(frame);

  const toFrame = (x: number, y: number): Point => ({ x: (x - left) / unit, y: (y - top) / unit });
  const fingersOf = ({ nativeEvent: { touches } }: GestureResponderEvent): readonly Point[] =>
    touches.map(({ locationX, locationY }) => toFrame(locationX, locationY));
  const begin = (event: GestureResponderEvent) => {
    fingers.current = fingersOf(event);
  };
  const changeFrom = (from: Point, to: Point, factor?: number) =>
    setChosen((current) => change(settle(current), frame, from, to, factor));

  const centre = { x: width / 2, y: height / 2 };
  const zoomBy = (factor: number) => changeFrom(centre, centre, factor);
  const press = (event: KeyDownEvent) => {
    const { key } = event.nativeEvent;
    const move = MOVES[key];
    const factor = FACTORS[key];
    if (move) changeFrom(centre, { x: centre.x + move.x / unit, y: centre.y + move.y / unit });
    else if (factor) zoomBy(factor);
    else return;
    event.preventDefault();
  };
  const onWheel = ({ nativeEvent: { deltaY, offsetX, offsetY } }: Wheel) => {
    const point = toFrame(offsetX, offsetY);
    changeFrom(point, point, Math.exp(-deltaY / 300));
  };
  const handlers = {
    onWheel,
    onKeyDown: press,
    onStartShouldSetResponder: () => true,
    onResponderTerminationRequest: () => false,
    onResponderGrant: begin,
    onResponderStart: begin,
    onResponderMove: (event: GestureResponderEvent) => {
      const before = fingers.current;
      const after = fingersOf(event);
      fingers.current = after;
      setChosen((current) => follow(settle(current), frame, before, after));
    },
  };
  return {
    zoom: settle(chosen),
    zoomIn: () => zoomBy(FACTOR),
    zoomOut: () => zoomBy(1 / FACTOR),
    handlers,
  };
};

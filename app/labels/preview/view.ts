interface Point {
  readonly x: number;
  readonly y: number;
}

/** How people have moved, turned and enlarged a label. `limit` applies only when it is shown, not to these values. */
export interface LabelView {
  readonly scale: number;
  /** Clockwise, in radians. */
  readonly rotation: number;
  readonly pan: Point;
}

/** The gesture while no finger moves. */
export const AT_REST: LabelView = { scale: 1, rotation: 0, pan: { x: 0, y: 0 } };

const NINETY_DEG_IN_RAD = Math.PI / 2;
const ZOOM_AMOUNT = 0.2;
const [SMALLEST, LARGEST] = [0.5, 8];

/** The scale at which a row of labels fits into an area, with some room around it. */
export const getMinLabelScaleFactor = (
  containerHeight: number,
  containerWidth: number,
  labelHeight: number,
  totalLabelWidth: number,
  margin: number,
): number => Math.min((containerHeight - margin) / labelHeight, (containerWidth - margin) / totalLabelWidth);

/** The quarter turn at this angle, or the next one clockwise. */
export const getLastNinetyDegPoint = (angle: number): number =>
  (Math.ceil(angle / NINETY_DEG_IN_RAD) * NINETY_DEG_IN_RAD) % (2 * Math.PI);

export const rotateCounterClockwise = (view: LabelView): LabelView => ({
  ...view,
  rotation: getLastNinetyDegPoint(view.rotation - NINETY_DEG_IN_RAD),
});

const zoomBy = (view: LabelView, factor: number): LabelView => ({
  ...view,
  scale: view.scale * factor,
});
export const zoomIn = (view: LabelView): LabelView => zoomBy(view, 1 + ZOOM_AMOUNT);
export const zoomOut = (view: LabelView): LabelView => zoomBy(view, 1 - ZOOM_AMOUNT);

/** Adds a gesture to a view. */
export const combine = (view: LabelView, gesture: LabelView): LabelView => ({
  scale: view.scale * gesture.scale,
  rotation: view.rotation + gesture.rotation,
  pan: { x: view.pan.x + gesture.pan.x, y: view.pan.y + gesture.pan.y },
});

const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

/** Keeps a label within the area, and large enough to be seen. */
export const limit = (
  { scale, rotation, pan }: LabelView,
  { width, height }: { readonly width: number; readonly height: number },
): LabelView => ({
  scale: within(scale, SMALLEST, LARGEST),
  rotation,
  pan: { x: within(pan.x, -width / 2, width / 2), y: within(pan.y, -height / 2, height / 2) },
});

/** The gesture that two fingers have made. One finger does nothing, so that nobody turns a label by touching it. */
export function followFingers(before: readonly Point[], after: readonly Point[]): LabelView {
  const [firstBefore, secondBefore] = before;
  const [firstAfter, secondAfter] = after;
  if (!firstBefore || !secondBefore || !firstAfter || !secondAfter) return AT_REST;
  const lineOf = (from: Point, to: Point) => ({ x: to.x - from.x, y: to.y - from.y });
  const lineBefore = lineOf(firstBefore, secondBefore);
  const lineAfter = lineOf(firstAfter, secondAfter);
  const lengthBefore = Math.hypot(lineBefore.x, lineBefore.y);
  const turn = Math.atan2(lineAfter.y, lineAfter.x) - Math.atan2(lineBefore.y, lineBefore.x);
  return {
    scale: lengthBefore > 0 ? Math.hypot(lineAfter.x, lineAfter.y) / lengthBefore : 1,
    // Takes the shorter way round, also where the angle jumps from one half turn to the other.
    rotation: Math.atan2(Math.sin(turn), Math.cos(turn)),
    pan: {
      x: (firstAfter.x + secondAfter.x - firstBefore.x - secondBefore.x) / 2,
      y: (firstAfter.y + secondAfter.y - firstBefore.y - secondBefore.y) / 2,
    },
  };
}

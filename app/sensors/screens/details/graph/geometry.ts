import { curveMonotoneX, line } from "d3-shape";
import { getGraphDomain, isMeasured, type Point } from "./points";

/** Keeps room for half a dot at each edge. */
const EDGE = 12;

interface PlacedPoint extends Point {
  readonly x: number;
  /** Null for a step without a value. */
  readonly y: number | null;
}

interface Geometry {
  readonly points: readonly PlacedPoint[];
  /** From top to bottom. */
  readonly thresholds: readonly { readonly value: number; readonly y: number }[];
  /** Both are SVG paths. */
  readonly curve: string;
  readonly dots: string;
}

const round = (place: number): number => Math.round(place * 10) / 10;

/** Places points and thresholds in a graph of this size, with `room` on the left for the thresholds' values. */
export const layOut = (
  points: readonly Point[],
  lines: readonly number[],
  width: number,
  height: number,
  room: number,
): Geometry => {
  const { times, values } = getGraphDomain(lines, points);
  const [first, last] = times;
  const [lowest, highest] = values;
  const start = room + EDGE;
  const placeTime = (time: number) =>
    first === last ? width / 2 : round(start + ((time - first) / (last - first)) * (width - EDGE - start));
  const placeValue = (value: number) =>
    round(EDGE + ((highest - value) / (highest - lowest)) * (height - 2 * EDGE));
  const placed = points.map((point) => ({
    ...point,
    x: placeTime(point.time),
    y: isMeasured(point) ? placeValue(point.value) : null,
  }));
  // A smooth curve that stays within the measured values. Other curves dip beside a peak to values that never were.
  const draw = line<PlacedPoint>()
    .defined(({ y }) => y !== null)
    .x(({ x }) => x)
    .y(({ y }) => y ?? 0)
    .curve(curveMonotoneX)
    .digits(1);
  return {
    points: placed,
    thresholds: lines.toReversed().map((value) => ({ value, y: placeValue(value) })),
    curve: draw(placed) ?? "",
    // Each dot is a line without length, drawn with round ends. So hundreds of dots need only one element.
    dots: placed.map(({ x, y }) => (y === null ? "" : `M${x} ${y}h0`)).join(""),
  };
};

export const findNearest = (points: readonly PlacedPoint[], x: number): number =>
  points.reduce(
    (nearest, point, at) =>
      Math.abs(point.x - x) < Math.abs((points[nearest]?.x ?? Infinity) - x) ? at : nearest,
    0,
  );

import { curveMonotoneX, line } from "d3-shape";
import { getGraphDomain, isMeasured, type Point } from "./points";

/** Room for a dot at the very end. */
const EDGE = 12;

interface PlacedPoint extends Point {
  readonly x: number;
  /** Of a step without a value, nowhere. */
  readonly y: number | null;
}

interface Geometry {
  readonly points: readonly PlacedPoint[];
  /** From the top down. */
  readonly thresholds: readonly { readonly value: number; readonly y: number }[];
  /** As SVG writes them. */
  readonly curve: string;
  readonly dots: string;
}

const round = (place: number): number => Math.round(place * 10) / 10;

/** Where everything stands in a graph of that size. */
export const layOut = (
  points: readonly Point[],
  lines: readonly number[],
  width: number,
  height: number,
): Geometry => {
  const { times, values } = getGraphDomain(lines, points);
  const [first, last] = times;
  const [lowest, highest] = values;
  const placeTime = (time: number) =>
    first === last ? width / 2 : round(EDGE + ((time - first) / (last - first)) * (width - 2 * EDGE));
  const placeValue = (value: number) =>
    round(EDGE + ((highest - value) / (highest - lowest)) * (height - 2 * EDGE));
  const placed = points.map((point) => ({
    ...point,
    x: placeTime(point.time),
    y: isMeasured(point) ? placeValue(point.value) : null,
  }));
  // Smooth, and never beyond what was measured: beside a peak other curves dip to values that never were.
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
    // A line without length, which round ends make a dot. Hundreds of them are one element.
    dots: placed.map(({ x, y }) => (y === null ? "" : `M${x} ${y}h0`)).join(""),
  };
};

export const findNearest = (points: readonly PlacedPoint[], x: number): number =>
  points.reduce(
    (nearest, point, at) =>
      Math.abs(point.x - x) < Math.abs((points[nearest]?.x ?? Infinity) - x) ? at : nearest,
    0,
  );

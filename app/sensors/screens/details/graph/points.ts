import type { TemperatureScale } from "../../../constants";
import { celsiusToFahrenheit, isTemperature } from "../../../units";
import type { AverageReading, GraphedReadingType } from "./fetchSensorReadings";

/** A reading in the unit that people read. The value is null where the sensor was silent. */
export interface Point {
  /** Unix seconds. */
  readonly time: number;
  readonly value: number | null;
}

export interface ShownReadings {
  readonly title: string;
  /** Null while they are loading, and when they could not be read. */
  readonly points: readonly Point[] | null;
  /** Values from which on alerts are raised. */
  readonly lines: readonly number[];
  readonly unit: string;
  readonly formatTime: (time: number) => string;
}

/** The fields of a rule that the graph needs. */
export interface GraphedRule {
  readonly isActive?: boolean | null;
  readonly readingType?: string | null;
  readonly behavior?: string | null;
  readonly reading?: number | null;
  readonly secondReading?: number | null;
}

const convertReadingByType = (
  value: number,
  readingType: GraphedReadingType,
  scale: TemperatureScale,
): number => {
  if (isTemperature(readingType)) return celsiusToFahrenheit(value, scale, false);
  return readingType === "BATTERY" ? Math.floor(value) : value;
};

export const formatReadings = (
  readings: readonly AverageReading[],
  readingType: GraphedReadingType,
  scale: TemperatureScale,
): readonly Point[] =>
  readings.map(([time, value]) => ({
    time,
    value: value === null ? null : convertReadingByType(value, readingType, scale),
  }));

/** The limits of the rules on this reading, from the lowest value up. */
export const createScenarioLines = (
  rules: readonly GraphedRule[],
  readingType: GraphedReadingType,
  scale: TemperatureScale,
): readonly number[] => {
  const thresholds = rules
    .filter((rule) => rule.isActive && rule.readingType === readingType)
    .flatMap(({ behavior, reading, secondReading }) =>
      behavior === "BETWEEN" || behavior === "OUTSIDE" ? [reading, secondReading] : [reading],
    )
    .filter((value) => value != null)
    .map((value) => convertReadingByType(value, readingType, scale));
  return [...new Set(thresholds)].toSorted((one, other) => one - other);
};

/** A point that has a value. */
type MeasuredPoint = Point & { readonly value: number };
export const isMeasured = (point: Point): point is MeasuredPoint => point.value !== null;

interface GraphDomain {
  readonly times: readonly [first: number, last: number];
  readonly values: readonly [lowest: number, highest: number];
}

/** In degrees or percent. A graph never covers less, so that small changes look small. */
const SMALLEST_SPAN = 10;

/** The times and values that the graph covers, with some room above and below. */
export const getGraphDomain = (lines: readonly number[], points: readonly Point[]): GraphDomain => {
  const values = [...lines, ...points.filter(isMeasured).map(({ value }) => value)];
  const [lowest, highest] = [Math.min(...values), Math.max(...values)];
  const span = highest - lowest;
  const room = Math.max(span * 0.08, (SMALLEST_SPAN - span) / 2);
  return {
    times: [points[0]?.time ?? 0, points.at(-1)?.time ?? 0],
    values: [lowest - room, highest + room],
  };
};

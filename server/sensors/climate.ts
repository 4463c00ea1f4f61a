import type { Climate, SensorIncident } from "../data/sensors";

const MINUTE = 60;
const HOUR = 60 * MINUTE;
/** How long an open door takes to warm a cooler through, and the closed cooler to get cold again. */
const WARMING = 10 * MINUTE;
const COOLING = 30 * MINUTE;
/** Food follows the air slowly: it is as warm as the air was on average at these times before. */
const FOLLOWED = [10, 30, 50, 70, 90, 110].map((minutes) => minutes * MINUTE);

export interface Measured {
  readonly temperature: number;
  /** How warm food would be there. */
  readonly food: number;
  readonly humidity: number;
  readonly battery: number;
  readonly signal: number;
}

const isSilent = ({ start, end, degrees }: SensorIncident, time: number): boolean =>
  degrees === undefined && time >= start && (end === null || time < end);

function warmthAt({ start, end, degrees = 0 }: SensorIncident, time: number): number {
  if (time <= start) return 0;
  const reached = degrees * Math.min(1, ((end === null ? time : Math.min(time, end)) - start) / WARMING);
  return end === null || time <= end ? reached : reached * Math.max(0, 1 - (time - end) / COOLING);
}

const sum = (values: readonly number[]): number => values.reduce((total, value) => total + value, 0);
const rounded = (value: number): number => Math.round(value * 10) / 10;

/**
 * What a sensor measures at a time, or null when nothing is heard of it. Doors open and compressors run, so everything
 * swings a little around its mean. It is computed from the time alone, so any time of a year costs the same and always
 * gives the same.
 */
export function measureAt(
  climate: Climate,
  incidents: readonly SensorIncident[],
  time: number,
): Measured | null {
  if (incidents.some((incident) => isSilent(incident, time))) return null;
  const swing = Math.sin(time / HOUR) + Math.sin(time / (4 * HOUR)) / 2;
  const warmth = (at: number) => sum(incidents.map((incident) => warmthAt(incident, at)));
  const foodWarmth = sum(FOLLOWED.map((ago) => warmth(time - ago))) / FOLLOWED.length;
  const emptied = incidents.findLast(({ battery, start }) => battery !== undefined && start <= time);
  return {
    temperature: rounded(climate.celsius + swing * 0.8 + warmth(time)),
    food: rounded(climate.celsius + swing * 0.2 + foodWarmth),
    humidity: Math.min(100, rounded(climate.humidity + swing * 3)),
    battery: emptied?.battery ?? climate.battery,
    signal: Math.round(climate.signal + swing * 2),
  };
}

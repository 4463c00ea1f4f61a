import type { DateTime } from "./index";

const DATE_UNITS = {
  Minutes: "minute",
  Hours: "hour",
  Days: "day",
  Weeks: "week",
  Months: "month",
} as const;

export type IntervalUnit = keyof typeof DATE_UNITS;
/** How far ahead something is: [2, "Hours"]. */
export type Interval = readonly [count: number, unit: IntervalUnit];

export const INTERVAL_UNITS = Object.keys(DATE_UNITS) as readonly IntervalUnit[];

/** Templates write it in their own way, such as "HOUR". */
export const findIntervalUnit = (name: string): IntervalUnit | undefined => {
  const word = name.trim().toLowerCase().replace(/s$/, "");
  return INTERVAL_UNITS.find((unit) => unit.toLowerCase() === `${word}s`);
};

/** By the calendar of the device: a month after January 31 is the last day of February. */
export const addInterval = (date: DateTime, [count, unit]: Interval): DateTime =>
  date.add(count, DATE_UNITS[unit]);

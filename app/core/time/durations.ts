import { ONE_DAY_IN_SECONDS, ONE_HOUR_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from ".";

/** As rules of sensors and repetitions of shifts name them. */
const SECONDS_OF_UNIT = {
  MINUTES: ONE_MINUTE_IN_SECONDS,
  HOURS: ONE_HOUR_IN_SECONDS,
  DAYS: ONE_DAY_IN_SECONDS,
  WEEKS: 7 * ONE_DAY_IN_SECONDS,
  MONTHS: 30 * ONE_DAY_IN_SECONDS,
} as const;
export type DurationUnit = keyof typeof SECONDS_OF_UNIT;
export const DURATION_UNITS = Object.keys(SECONDS_OF_UNIT) as readonly DurationUnit[];

export const convertSeconds = (seconds: number, unit: DurationUnit): number =>
  seconds / SECONDS_OF_UNIT[unit];
export const convertToSeconds = (value: number, unit: DurationUnit): number => value * SECONDS_OF_UNIT[unit];

/** Halves go away from zero; the value counts as it is stored, so 1.005 gives 1. */
export const roundDecimal = (value: number, digits: number): number => Number(value.toFixed(digits));

export const getHoursFromSeconds = (seconds: number, digits = 2): number =>
  roundDecimal(convertSeconds(seconds, "HOURS"), digits);

export const formatInTwoDigitString = (value: number): string => String(value).padStart(2, "0");

/** "01:05:09", with as many hours as there are. */
export const formatPassedTime = (seconds: number): string =>
  [seconds / 3600, (seconds % 3600) / 60, seconds % 60]
    .map((part) => formatInTwoDigitString(Math.floor(part)))
    .join(":");

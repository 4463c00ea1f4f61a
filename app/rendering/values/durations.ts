import {
  type DateTime,
  ONE_DAY_IN_SECONDS,
  ONE_HOUR_IN_SECONDS,
  ONE_MINUTE_IN_SECONDS,
} from "../../core/time";
import { roundDecimal } from "../../core/time/durations";
import { t } from "../../core/translator";
import type { StoredDuration } from "../document/template";

/** The unit in which the length of a stored duration was entered. */
const DurationUnitIndex = { Minutes: 0, Hours: 1, Days: 2, Weeks: 3, Months: 4, Years: 5 } as const;

/** Gives nothing for a missing duration, which must not pass for "now". */
export function readSeconds(duration: StoredDuration | undefined): number | undefined {
  const value = duration?.value;
  if (value === undefined || value === null || value === "") return undefined;
  return Number.isFinite(Number(value)) ? Number(value) : undefined;
}

/**
 * Whole days are days of the calendar, so that what keeps for one day never ends on the same one in the night on which clocks
 * go back.
 */
export const addSeconds = (time: DateTime, seconds: number): DateTime =>
  time.add(Math.trunc(seconds / ONE_DAY_IN_SECONDS), "day").add(seconds % ONE_DAY_IN_SECONDS, "second");

interface Unit {
  readonly seconds: number;
  readonly digits: number;
  readonly write: (count: number) => string;
}

// Months and years have no fixed length: they are written in whole numbers.
const UNITS: readonly Unit[] = [
  {
    seconds: ONE_MINUTE_IN_SECONDS,
    digits: 1,
    write: (count) => t({ one: "%{count} minute", other: "%{count} minutes" }, { count }),
  },
  {
    seconds: ONE_HOUR_IN_SECONDS,
    digits: 1,
    write: (count) => t({ one: "%{count} hour", other: "%{count} hours" }, { count }),
  },
  {
    seconds: ONE_DAY_IN_SECONDS,
    digits: 1,
    write: (count) => t({ one: "%{count} day", other: "%{count} days" }, { count }),
  },
  {
    seconds: 7 * ONE_DAY_IN_SECONDS,
    digits: 1,
    write: (count) => t({ one: "%{count} week", other: "%{count} weeks" }, { count }),
  },
  {
    seconds: (365.25 / 12) * ONE_DAY_IN_SECONDS,
    digits: 0,
    write: (count) => t({ one: "%{count} month", other: "%{count} months" }, { count }),
  },
  {
    seconds: 365.25 * ONE_DAY_IN_SECONDS,
    digits: 0,
    write: (count) => t({ one: "%{count} year", other: "%{count} years" }, { count }),
  },
];

/** "3 days", in the unit in which it was entered. */
export function formatDuration(seconds: number, interval: number = DurationUnitIndex.Days): string {
  const unit = UNITS[interval] ?? UNITS[DurationUnitIndex.Days]!;
  return unit.write(roundDecimal(seconds / unit.seconds, unit.digits));
}

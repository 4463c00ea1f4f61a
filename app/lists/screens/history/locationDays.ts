import { type DateTime, fromSeconds, inTextLanguage, inZone } from "../../../core/time";

/** A list belongs to a day of its location, whose clocks may not be those of this device. */
export const atLocation = (seconds: number, timezone: string | null): DateTime =>
  timezone ? inZone(seconds, timezone) : fromSeconds(seconds);

/** As in "Mar 5th, 2026 Thursday": a range can reach back a whole year. */
export const writeDay = (day: DateTime): string => inTextLanguage(day).format("MMM Do, YYYY dddd");

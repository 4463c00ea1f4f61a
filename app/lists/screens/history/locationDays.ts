import { type DateTime, inTextLanguage } from "../../../core/time";

/** Such as "Mar 5th, 2026 Thursday". The year is there because a range can reach back a whole year. */
export const writeDay = (day: DateTime): string => inTextLanguage(day).format("MMM Do, YYYY dddd");

import { type DateTime, inTextLanguage } from "../../../core/time";

/** As in "Mar 5th, 2026 Thursday": a range can reach back a whole year. */
export const writeDay = (day: DateTime): string => inTextLanguage(day).format("MMM Do, YYYY dddd");

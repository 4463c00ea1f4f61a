import { type DateTime, inZone, ONE_HOUR_IN_SECONDS, onDay } from ".";
import { type RelativeTimeLanguage, relativeTimeFormat } from "./relativeTime";

/** What a location's settings say about its days and weeks. */
interface LocationTime {
  readonly timezone: string;
  /** Hours after midnight at which its business day starts. */
  readonly dayStartHour: number;
  /** 0 is Sunday. */
  readonly weekStartsOn: number;
  /** Of relative times; English without it. */
  readonly language?: RelativeTimeLanguage;
}

const DAY = "YYYY-MM-DD";

/** Days and weeks as a location counts them: its zone, and a day that may start at four in the morning. */
export const timeUtils = ({ timezone: zone, dayStartHour, weekStartsOn, language }: LocationTime) => {
  const getTzMoment = (time: number): DateTime => inZone(time, zone);

  /** The business day of a time, as "2026-03-08". */
  const getDay = (time: number): string => {
    const shifted = getTzMoment(time - dayStartHour * ONE_HOUR_IN_SECONDS);
    const gained = getTzMoment(time).utcOffset() - shifted.utcOffset();
    // In the night on which clocks go forward an hour is missing, and the day would start an hour late.
    return (gained > 0 ? shifted.add(gained, "minute") : shifted).format(DAY);
  };

  /** The first business day of the week of a time. */
  const getStartOfWeek = (time: number): string => {
    const day = onDay(getDay(time));
    const daysBack = (((day.day() - weekStartsOn) % 7) + 7) % 7;
    return day.subtract(daysBack, "day").format(DAY);
  };

  return {
    getTzMoment,
    getDay,
    getStartOfWeek,
    relativeTimeFormat: (time: number): string => relativeTimeFormat(time, language),
  };
};

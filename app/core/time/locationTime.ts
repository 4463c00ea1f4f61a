import { type DateTime, inZone, onDay } from ".";
import { type RelativeTimeLanguage, relativeTimeFormat } from "./relativeTime";

/** What a location's settings say about its days and weeks. */
export interface LocationTime {
  readonly timezone: string | null;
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

  /** The business day of a time, as "2026-03-08". By the clock on the wall, whatever that skips or repeats in a night. */
  const getDay = (time: number): string => {
    const local = getTzMoment(time);
    const day = onDay(local.format(DAY));
    return (local.hour() < dayStartHour ? day.subtract(1, "day") : day).format(DAY);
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

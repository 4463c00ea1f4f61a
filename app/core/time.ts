import dayjs, { type ConfigType, type Dayjs } from "dayjs";
import duration from "dayjs/plugin/duration";
import isoWeek from "dayjs/plugin/isoWeek";
import localizedFormat from "dayjs/plugin/localizedFormat";
import relativeTime from "dayjs/plugin/relativeTime";
import timezone from "dayjs/plugin/timezone";
import updateLocale from "dayjs/plugin/updateLocale";
import utc from "dayjs/plugin/utc";
import { clock } from "../platform/clock";

for (const plugin of [utc, timezone, isoWeek, duration, relativeTime, updateLocale, localizedFormat]) {
  dayjs.extend(plugin);
}

dayjs.updateLocale("en", {
  relativeTime: {
    future: "in %s",
    past: "%s ago",
    s: "seconds",
    m: "a min",
    mm: "%dm",
    h: "1h",
    hh: "%dh",
    d: "1d",
    dd: "%dd",
    M: "a month",
    MM: "%dmo",
    y: "a year",
    yy: "%dyr",
  },
});

export type DateTime = Dayjs;

export const ONE_MINUTE_IN_SECONDS = 60;
export const ONE_HOUR_IN_SECONDS = 3600;
export const ONE_DAY_IN_SECONDS = 86_400;

/** Stored times are unix seconds. */
export const nowInSeconds = (): number => Math.floor(clock.now() / 1000);

/** In the device's own zone. */
export const fromSeconds = (seconds: number): DateTime => dayjs.unix(seconds);
export const now = (): DateTime => dayjs(clock.now());

/** How long ago, in short words: "5m ago". */
export const getTimeToUsingDefaultConfig = (date: ConfigType): string => dayjs(date).from(now());

/** What a location's settings say about its days and weeks. */
export interface LocationTime {
  readonly timezone: string;
  /** Hours after midnight at which its business day starts. */
  readonly dayStartHour: number;
  /** 0 is Sunday. */
  readonly weekStartsOn: number;
}

const DAY = "YYYY-MM-DD";

/** Days and weeks as a location counts them: its zone, and a day that may start at four in the morning. */
export const timeUtils = ({ timezone: zone, dayStartHour, weekStartsOn }: LocationTime) => {
  const getTzMoment = (time: number): DateTime => dayjs.unix(time).tz(zone);

  /** The business day of a time, as "2026-03-08". */
  const getDay = (time: number): string => {
    const shifted = getTzMoment(time - dayStartHour * ONE_HOUR_IN_SECONDS);
    const gained = getTzMoment(time).utcOffset() - shifted.utcOffset();
    // In the night on which clocks go forward an hour is missing, and the day would start an hour late.
    return (gained > 0 ? shifted.add(gained, "minute") : shifted).format(DAY);
  };

  /** The first business day of the week of a time. */
  const getStartOfWeek = (time: number): string => {
    const day = dayjs.utc(getDay(time));
    const daysBack = (((day.day() - weekStartsOn) % 7) + 7) % 7;
    return day.subtract(daysBack, "day").format(DAY);
  };

  return { getTzMoment, getDay, getStartOfWeek };
};

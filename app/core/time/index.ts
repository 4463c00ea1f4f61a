import dayjs, { type ConfigType, type Dayjs } from "dayjs";
import advancedFormat from "dayjs/plugin/advancedFormat";
import localizedFormat from "dayjs/plugin/localizedFormat";
import relativeTime from "dayjs/plugin/relativeTime";
import timezone from "dayjs/plugin/timezone";
import updateLocale from "dayjs/plugin/updateLocale";
import utc from "dayjs/plugin/utc";
import { getTextLanguage } from "../translator";
import { americanDates } from "./americanDates";
import { knownZone } from "./knownZone";
import { repeatedHour } from "./repeatedHour";
import { getTime } from "./serverTime";

const plugins = [utc, timezone, americanDates, repeatedHour, updateLocale, localizedFormat, advancedFormat];
for (const plugin of plugins) dayjs.extend(plugin);

/** Up to how many of each unit. Never rounded up: whoever has 2 h 32 min left does not have three hours. */
dayjs.extend(relativeTime, {
  rounding: Math.floor,
  thresholds: [
    { l: "s", r: 59, d: "second" },
    { l: "m", r: 1 },
    { l: "mm", r: 59, d: "minute" },
    { l: "h", r: 1 },
    { l: "hh", r: 23, d: "hour" },
    { l: "d", r: 1 },
    { l: "dd", r: 29, d: "day" },
    { l: "M", r: 1 },
    { l: "MM", r: 11, d: "month" },
    { l: "y", r: 1 },
    { l: "yy", d: "year" },
  ],
});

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

/** The words of dates in other languages than English, loaded when somebody chooses one. */
const dateLanguages: Readonly<Record<string, () => Promise<unknown>>> = {
  ar: async () => {
    const { default: arabic } = await import("dayjs/locale/ar");
    dayjs.updateLocale("ar", {
      // The library's marks of direction, between the numbers, would change their order on screens that go from left to right.
      formats: { ...arabic.formats, L: "D/M/YYYY" },
      // The library's afternoon begins at one, so noon would read like midnight.
      meridiem: (hour: number) => (hour < 12 ? "ص" : "م"),
    });
  },
  cs: () => import("dayjs/locale/cs"),
  de: () => import("dayjs/locale/de"),
  es: () => import("dayjs/locale/es"),
  fi: () => import("dayjs/locale/fi"),
  fr: () => import("dayjs/locale/fr"),
  it: () => import("dayjs/locale/it"),
  ja: () => import("dayjs/locale/ja"),
  ko: () => import("dayjs/locale/ko"),
  nl: () => import("dayjs/locale/nl"),
  pl: () => import("dayjs/locale/pl"),
  ru: () => import("dayjs/locale/ru"),
  sv: () => import("dayjs/locale/sv"),
  "zh-cn": () => import("dayjs/locale/zh-cn"),
};
export const loadDateLanguage = async (code: string): Promise<void> => {
  await dateLanguages[code]?.();
};
export const setDateLanguage = (code: string): void => {
  dayjs.locale(code);
};

export const ONE_MINUTE_IN_SECONDS = 60;
export const ONE_HOUR_IN_SECONDS = 3600;
export const ONE_DAY_IN_SECONDS = 86_400;

/** Stored times are unix seconds. */
export const nowInSeconds = (): number => Math.floor(getTime() / 1000);

/** In the device's own zone. */
export const fromSeconds = (seconds: number): DateTime => dayjs.unix(seconds);
export const now = (): DateTime => dayjs(getTime());

/** For a date whose words stand inside a text, so that both are of one language. */
export const inTextLanguage = (date: DateTime): DateTime => date.locale(getTextLanguage());

/** How long ago, in short words: "5m ago". */
export const getTimeToUsingDefaultConfig = (date: ConfigType): string =>
  inTextLanguage(dayjs(date)).from(now());

/**
 * In the zone of that name, such as "America/Denver": that of a location, whose clocks may not be those of this device.
 * Without one, or with one that the device doesn't know, in its own.
 */
export const inZone = (seconds: number, zone: string | null | undefined): DateTime => {
  const known = knownZone(zone);
  return known === null ? fromSeconds(seconds) : dayjs.unix(seconds).tz(known);
};
/** Minutes that a zone is ahead of UTC at that time. */
export const getZoneOffset = (zone: string, seconds: number): number => inZone(seconds, zone).utcOffset();
export const onDay = (day: string): DateTime => dayjs.utc(day);
/** When that day begins on this device. */
export const onLocalDay = (day: string): DateTime => dayjs(day);
/**
 * When that day begins in a zone, or the time that stands behind the day. Setting the hour of a time there is wrong around
 * a change of clocks. The result is in the device's own zone, whose clocks may skip the hour that those there show.
 */
export const onDayInZone = (day: string, zone: string | null | undefined): DateTime => {
  const known = knownZone(zone);
  if (known === null) return onLocalDay(day);
  const clock = dayjs.utc(day).unix();
  const timeAt = (offset: number) => clock - offset * ONE_MINUTE_IN_SECONDS;
  const offsets = [-ONE_DAY_IN_SECONDS, ONE_DAY_IN_SECONDS].map((away) => getZoneOffset(known, clock + away));
  // Where an hour comes twice, the first one counts, and a missing one counts as the next.
  return fromSeconds(timeAt(getZoneOffset(known, timeAt(Math.max(...offsets)))));
};

/** Where a day has just begun, from Auckland to Honolulu, UTC has the same one so many hours later. */
const HOURS_TO_SAME_DAY = 13;

/**
 * The beginning of a day that somebody has chosen. It is stored as that of the place where they were, and further west this
 * is still the day before.
 */
export const fromChosenDay = (seconds: number): DateTime => {
  const time = fromSeconds(seconds);
  if (time.isSame(time.startOf("day"))) return time;
  return onLocalDay(dayjs.unix(seconds).utc().add(HOURS_TO_SAME_DAY, "hour").format("YYYY-MM-DD"));
};

export const roundDownToStartOfMinute = (time: DateTime): DateTime => time.startOf("minute");

/**
 * A day in numbers alone. English has the American order, with as many digits as the pattern says; other languages have
 * their own: "08.03.2026".
 */
export const formatNumericDay = (
  date: DateTime,
  american: "M/D/YYYY" | "M/DD/YY" | "MM/DD/YY" | "MM/DD/YYYY",
): string => inTextLanguage(date).format(getTextLanguage() === "en" ? american : "L");

/** As reports show it: "9:05 AM 03/08/2026". */
export const toFormattedDate = (time: number | null | undefined): string => {
  if (!time) return "";
  const date = fromSeconds(time);
  return `${date.format("h:mm A")} ${formatNumericDay(date, "MM/DD/YYYY")}`.toUpperCase();
};

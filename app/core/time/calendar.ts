import { type DateTime, inZone, nowInSeconds, onDay, onDayInZone } from ".";
import { t } from "../translator";
import type { DateRange } from "./dateRanges";

/** As dates and the location's settings count them. */
export const WeekdayNumber = {
  Sunday: 0,
  Monday: 1,
  Tuesday: 2,
  Wednesday: 3,
  Thursday: 4,
  Friday: 5,
  Saturday: 6,
} as const;
export type WeekdayNumber = (typeof WeekdayNumber)[keyof typeof WeekdayNumber];

// As the server's schedules name them.
export const DAYS_OF_THE_WEEK = [
  "SUNDAY",
  "MONDAY",
  "TUESDAY",
  "WEDNESDAY",
  "THURSDAY",
  "FRIDAY",
  "SATURDAY",
] as const;
/** The first to seventh day of a month are in its first week. */
export const WEEKS_IN_MONTH = ["WEEK_1", "WEEK_2", "WEEK_3", "WEEK_4", "WEEK_5"] as const;
export const MONTHS = [
  "JANUARY",
  "FEBRUARY",
  "MARCH",
  "APRIL",
  "MAY",
  "JUNE",
  "JULY",
  "AUGUST",
  "SEPTEMBER",
  "OCTOBER",
  "NOVEMBER",
  "DECEMBER",
] as const;

const DAYS_OF_A_WEEK = 7;

export interface CalendarMonth {
  /** The first of the month. */
  readonly month: DateTime;
  /** Each from Sunday to Saturday: the day of the month, or "" outside of it. */
  readonly weeks: readonly (readonly (number | "")[])[];
}

const calculateWeeks = (month: DateTime): CalendarMonth["weeks"] => {
  const before = month.startOf("month").day();
  const weeks = Math.ceil((before + month.daysInMonth()) / DAYS_OF_A_WEEK);
  return Array.from({ length: weeks }, (_, week) =>
    Array.from({ length: DAYS_OF_A_WEEK }, (_, weekday) => {
      const day = week * DAYS_OF_A_WEEK + weekday - before + 1;
      return day >= 1 && day <= month.daysInMonth() ? day : "";
    }),
  );
};

/** The months from the first selectable day to the last. At least that of the first. */
export const calculateMonths = (maxStartDate: DateTime, maxEndDate: DateTime): readonly CalendarMonth[] => {
  const first = maxStartDate.startOf("month");
  const count = Math.max(1, maxEndDate.startOf("month").diff(first, "month") + 1);
  return Array.from({ length: count }, (_, index) => {
    const month = first.add(index, "month");
    return { month, weeks: calculateWeeks(month) };
  });
};

/** The first day of the week that a day lies in. */
export const startOfWeek = (day: DateTime, weekStartsOn: WeekdayNumber): DateTime =>
  day.subtract((day.day() - weekStartsOn + DAYS_OF_A_WEEK) % DAYS_OF_A_WEEK, "day").startOf("day");

const WEEK_DAYS = [
  { name: () => t("Sunday"), short: () => t("Sun") },
  { name: () => t("Monday"), short: () => t("Mon") },
  { name: () => t("Tuesday"), short: () => t("Tues") },
  { name: () => t("Wednesday"), short: () => t("Wed") },
  { name: () => t("Thursday"), short: () => t("Thu") },
  { name: () => t("Friday"), short: () => t("Fri") },
  { name: () => t("Saturday"), short: () => t("Sat") },
] as const;

export const getWeekDayByIndex = (index: number): string | null => WEEK_DAYS[index]?.name() ?? null;
export const getAbbreviatedWeekDayByIndex = (index: number): string | null =>
  WEEK_DAYS[index]?.short() ?? null;

/** For days as enumerations name them: "TUESDAY" gives "Tues". */
export const getAbbreviatedWeekDayByCaseText = (day: string): string | null =>
  getAbbreviatedWeekDayByIndex(DAYS_OF_THE_WEEK.findIndex((name) => name === day));

/** A range of days up to now: from so many units back to so many units back. */
interface CalendarEvaluator {
  readonly unit: "day" | "week" | "month" | "year";
  readonly from: number;
  readonly to: number;
}

export const CALENDAR_EVALUATORS = {
  TODAY: { unit: "day", from: 0, to: 0 },
  YESTERDAY: { unit: "day", from: 1, to: 1 },
  LAST_7_DAYS: { unit: "day", from: 6, to: 0 },
  LAST_30_DAYS: { unit: "day", from: 29, to: 0 },
  THIS_WEEK: { unit: "week", from: 0, to: 0 },
  LAST_WEEK: { unit: "week", from: 1, to: 1 },
  THIS_MONTH: { unit: "month", from: 0, to: 0 },
  LAST_MONTH: { unit: "month", from: 1, to: 1 },
} as const satisfies Readonly<Record<string, CalendarEvaluator>>;

/** How people know these ranges. */
export const CALENDAR_OPTIONS: Readonly<Record<keyof typeof CALENDAR_EVALUATORS, () => string>> = {
  TODAY: () => t("Today"),
  YESTERDAY: () => t("Yesterday"),
  LAST_7_DAYS: () => t("Last 7 days"),
  LAST_30_DAYS: () => t("Last 30 Days"),
  THIS_WEEK: () => t("This Week"),
  LAST_WEEK: () => t("Last Week"),
  THIS_MONTH: () => t("This Month"),
  LAST_MONTH: () => t("Last Month"),
};
/** Stands beside those ranges, for two days that somebody picks. */
export const CALENDAR_OPTION_DATE_RANGE = "DATE_RANGE";

const DAY = "YYYY-MM-DD";

/** The whole of some days, such as "2026-03-08", as the clocks of a zone run; without one, as those of the device. */
export const getRangeOfDays = (first: string, last: string, zone?: string | null): DateRange => {
  const startOf = (day: string) => onDayInZone(day, zone).unix();
  return [startOf(first), startOf(onDay(last).add(1, "day").format(DAY)) - 1];
};

/**
 * In unix seconds, by the clocks of that zone or of the device. Weeks are those of the company, and not of the language
 * that somebody reads.
 */
export const getDisplayTimeRange = (
  { unit, from, to }: CalendarEvaluator,
  zone?: string | null,
  weekStartsOn?: number | null,
): { readonly start: number; readonly end: number } => {
  const today = onDay(inZone(nowInSeconds(), zone).format(DAY));
  const startOf = (back: number) => {
    const day = today.subtract(back, unit);
    return unit === "week"
      ? startOfWeek(day, (weekStartsOn ?? WeekdayNumber.Sunday) as WeekdayNumber)
      : day.startOf(unit);
  };
  const first = startOf(from);
  // What ends now takes in all of today.
  const last = to === 0 ? today : startOf(to - 1).subtract(1, "day");
  const [start, end] = getRangeOfDays(first.format(DAY), last.format(DAY), zone);
  return { start, end };
};

/** A range in this device's own zone. */
export const getNamedRange = (
  name: keyof typeof CALENDAR_EVALUATORS,
  weekStartsOn: number | null,
): DateRange => {
  const { start, end } = getDisplayTimeRange(CALENDAR_EVALUATORS[name], null, weekStartsOn);
  return [start, end];
};

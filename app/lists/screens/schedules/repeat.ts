/*
 * Carries the repeat days of a schedule between three shapes: what the query returns, the simpler
 * option that the form edits, and the input that the mutations take. Reading into an option loses
 * what the form can't express, such as certain weeks of a month. Therefore writing has two paths:
 * one builds the days from a choice, the other passes the days through as they were read. Weekdays
 * travel as positions in DAYS_OF_THE_WEEK and dates as plain numbers, and the text functions turn
 * both into words.
 */
import { getOrdinalNumber } from "../../../core/text/ordinals";
import { getDelimitedList } from "../../../core/text/text";
import { type DateTime, inZone, nowInSeconds, onDayInZone } from "../../../core/time";
import { DAYS_OF_THE_WEEK, getAbbreviatedWeekDayByIndex, WEEKS_IN_MONTH } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import type {
  DaysOfTheMonth,
  ListScheduleDaysInput,
} from "./__generated__/ListTemplateScheduleContainer_create_online_Mutation.graphql";
import { type ListSchedule, type TimeOfDay, toDateTime } from "./schedule";

/**
 * The shape as it is read. At most one of its three parts is expected to be filled; where several
 * are, weekdays are looked at before dates, and dates before the interval.
 */
type DaysToRepeat = ListSchedule["daysToRepeat"];

/** The ways of repeating that can be chosen here. The web portal has more, such as every first Monday. */
export type RepeatOption =
  | { readonly type: "Daily" }
  /** 0 is Sunday. */
  | { readonly type: "Weekly"; readonly days: readonly number[] }
  | { readonly type: "Monthly"; readonly days: readonly number[] }
  | { readonly type: "Custom"; readonly count: number; readonly unit: "DAY" | "WEEK" };
export type RepeatType = RepeatOption["type"];
export const REPEAT_TYPES: readonly RepeatType[] = ["Daily", "Weekly", "Monthly", "Custom"];

/** In the order in which people choose them, Monday first. */
export const WEEKDAYS: readonly number[] = [1, 2, 3, 4, 5, 6, 0];
/**
 * 1 to 31, in rising order. Reading relies on this order to sort the chosen dates.
 */
export const DATES: readonly number[] = Array.from({ length: 31 }, (_, at) => at + 1);

/**
 * All seven weekdays count as Daily and fewer as Weekly; the weeks of the month play no part.
 * Without weekdays or dates the type is Custom, even if there is no interval either.
 */
export const getFrequencyType = ({ daysOfTheWeek, daysOfTheMonth }: DaysToRepeat): RepeatType => {
  if (daysOfTheWeek) return daysOfTheWeek.days.length === DAYS_OF_THE_WEEK.length ? "Daily" : "Weekly";
  return daysOfTheMonth ? "Monthly" : "Custom";
};

/**
 * The table is built inside the function, so `t` runs when a text is asked for and not once while
 * the module loads.
 */
export const translateFrequencyType = (type: RepeatType): string =>
  ({ Daily: t("Daily"), Weekly: t("Weekly"), Monthly: t("Monthly"), Custom: t("Custom") })[type];

/**
 * Keeps the order it is given. A position without a name becomes an empty text.
 */
const getWeekdayNames = (days: readonly number[]): string =>
  getDelimitedList(days.map((day) => getAbbreviatedWeekDayByIndex(day) ?? ""));
const getDateNames = (days: readonly number[]): string => getDelimitedList(days.map(getOrdinalNumber));

export const getRepeatText = (option: RepeatOption): string => {
  switch (option.type) {
    case "Daily":
      return t("Daily");
    case "Weekly":
      return t("Weekly on %{days}", { days: getWeekdayNames(option.days) });
    case "Monthly":
      return t("Monthly on %{days}", { days: getDateNames(option.days) });
    case "Custom": {
      const frequency = option.count;
      return option.unit === "DAY"
        ? t("Every %{frequency} days", { frequency })
        : t("Every %{frequency} weeks", { frequency });
    }
  }
};

/**
 * "MONDAY" becomes 1. A name that isn't in the list becomes -1, which the filter in
 * readRepeatOption drops.
 */
const readWeekdays = (days: readonly string[]): readonly number[] =>
  days.map((day) => DAYS_OF_THE_WEEK.findIndex((name) => name === day));
/**
 * "DAY_22" becomes 22.
 */
const readDates = (days: readonly string[]): readonly number[] =>
  days.map((day) => Number(day.replace("DAY_", "")));

/** Text that follows a time of day, such as ", on Mon, Wed". */
export const getFrequencySuffix = (daysToRepeat: DaysToRepeat): string => {
  const { daysOfTheWeek, daysOfTheMonth, interval } = daysToRepeat;
  // Seven weekdays don't enter here. With no dates and no interval they end in the empty text
  // below, since a time alone already means daily. The names stay in the schedule's order: Sunday
  // and Monday give ", on Sun, Mon".
  if (daysOfTheWeek && getFrequencyType(daysToRepeat) === "Weekly")
    return t(", on %{frequency}", { frequency: getWeekdayNames(readWeekdays(daysOfTheWeek.days)) });
  if (daysOfTheMonth)
    return t(", on the %{frequency}", { frequency: getDateNames(readDates(daysOfTheMonth)) });
  if (!interval) return "";
  const { number, unit } = interval.repeatInterval;
  // Singular and plural are separate phrases for the translator, as a number put into one phrase
  // would give "1 weeks".
  const one = unit === "WEEK" ? t("1 week") : t("1 day");
  const several = unit === "WEEK" ? t("%{number} weeks", { number }) : t("%{number} days", { number });
  return t(", every %{frequency}", { frequency: number === 1 ? one : several });
};

/** The choice that comes closest to the days of a schedule. */
export const readRepeatOption = (daysToRepeat: DaysToRepeat): RepeatOption => {
  const { daysOfTheWeek, daysOfTheMonth, interval } = daysToRepeat;
  const type = getFrequencyType(daysToRepeat);
  if (type === "Daily") return { type };
  if (type === "Weekly") {
    const days = readWeekdays(daysOfTheWeek?.days ?? []);
    // Filters the fixed list instead of taking over the days read, which sorts them Monday first
    // and removes duplicates and unknown names. [0, 1] becomes [1, 0]. Two schedules with the same
    // days thus give equal options, which the comparisons of whole plans depend on.
    return { type, days: WEEKDAYS.filter((day) => days.includes(day)) };
  }
  if (type === "Monthly") {
    const days = readDates(daysOfTheMonth ?? []);
    return { type, days: DATES.filter((day) => days.includes(day)) };
  }
  // A schedule without any days falls back to every 1 day, so the form has a valid choice to start
  // from.
  const { number: count, unit } = interval?.repeatInterval ?? { number: 1, unit: "DAY" };
  return { type, count, unit: unit === "WEEK" ? "WEEK" : "DAY" };
};

/** What is chosen at first after switching to another way of repeating: today, by the location's clock. */
export const getUpdatedValue = (type: RepeatType, timezone: string | null): RepeatOption => {
  // On Wednesday 11 March, Weekly starts with [3] and Monthly with [11], so neither begins with an
  // empty list of days.
  const today = inZone(nowInSeconds(), timezone);
  switch (type) {
    case "Weekly":
      return { type, days: [today.day()] };
    case "Monthly":
      return { type, days: [today.date()] };
    case "Custom":
      return { type, count: 1, unit: "DAY" };
    default:
      return { type };
  }
};

/**
 * A position outside the list is left out rather than sent as undefined.
 */
const getDaysOfTheWeek = (days: readonly number[]) => days.flatMap((day) => DAYS_OF_THE_WEEK[day] ?? []);
/**
 * The cast holds for 1 to 31, the range of DATES; nothing checks it here.
 */
const getDaysOfTheMonth = (days: readonly number[]) => days.map((day) => `DAY_${day}` as DaysOfTheMonth);

/**
 * Spread first in each result, so the chosen kind overrides its own null and the other two are
 * sent as null.
 */
const NO_DAYS = { daysOfTheWeek: null, daysOfTheMonth: null, interval: null };

/** The time on that day at the location. On a device in another time zone it may be another day. */
const getTimestamp = (day: DateTime, time: TimeOfDay, timezone: string | null): number =>
  onDayInZone(`${day.format("YYYY-MM-DD")} ${toDateTime(time).format("HH:mm")}`, timezone).unix();

/** The days as the server takes them. An interval counts from today's display time. */
export const getDaysToRepeatData = (
  option: RepeatOption,
  displayTime: TimeOfDay,
  timezone: string | null,
): ListScheduleDaysInput => {
  // Days chosen here hold in all weeks of the month, so Daily and Weekly differ just in the
  // weekdays they list.
  const onWeekdays = (days: readonly (typeof DAYS_OF_THE_WEEK)[number][]) => ({
    ...NO_DAYS,
    daysOfTheWeek: { days, weeksInMonth: WEEKS_IN_MONTH },
  });
  switch (option.type) {
    case "Daily":
      return onWeekdays(DAYS_OF_THE_WEEK);
    case "Weekly":
      return onWeekdays(getDaysOfTheWeek(option.days));
    case "Monthly":
      return { ...NO_DAYS, daysOfTheMonth: getDaysOfTheMonth(option.days) };
    case "Custom": {
      const { count, unit } = option;
      // Finds today's date at the location first and then puts the display time on it. The moment
      // may already have passed: at 10:00, a display time of 6:15 gives 6:15 this morning.
      const startTimestamp = getTimestamp(inZone(nowInSeconds(), timezone), displayTime, timezone);
      return {
        ...NO_DAYS,
        interval: { repeatIntervalNumber: count, repeatIntervalUnit: unit, startTimestamp },
      };
    }
  }
};

/**
 * Writes the days back as they were read, including those that can't be chosen here. An interval keeps its first day.
 */
export const keepDaysToRepeat = (
  { daysOfTheWeek, daysOfTheMonth, interval }: DaysToRepeat,
  displayTime: TimeOfDay,
  timezone: string | null,
): ListScheduleDaysInput => ({
  daysOfTheWeek: daysOfTheWeek ?? null,
  daysOfTheMonth: daysOfTheMonth ?? null,
  interval: interval
    ? {
        repeatIntervalNumber: interval.repeatInterval.number,
        repeatIntervalUnit: interval.repeatInterval.unit,
        startTimestamp: getTimestamp(inZone(interval.startTimestamp, timezone), displayTime, timezone),
      }
    : null,
});

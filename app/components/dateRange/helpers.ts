import { type DateTime, now } from "../../core/time";
import { type CalendarMonth, WeekdayNumber, startOfWeek } from "../../core/time/calendar";

type Day = DateTime | null | undefined;

/** A choice that repeats on some weekdays of every so many weeks. */
export interface DateRepetition {
  readonly days: readonly WeekdayNumber[];
  readonly frequency: number;
  readonly type: "weeks";
}

/** Those weeks begin on Mondays, whatever the company's own weeks do. */
export const REPETITION_WEEK_STARTS_ON = WeekdayNumber.Monday;

/** "Sun" to "Sat" in the language of the dates. */
export const generateDayHeaders = (): readonly string[] => {
  const sunday = now().day(0);
  return Array.from({ length: 7 }, (_, weekday) => sunday.add(weekday, "day").format("ddd"));
};

export const calculateCurrentMonthIndex = (startDate: Day, firstMonth: DateTime): number =>
  startDate ? Math.max(0, startDate.startOf("month").diff(firstMonth.startOf("month"), "month")) : 0;

interface RepetitionTest {
  readonly day: DateTime;
  readonly repetition: DateRepetition;
  /** The weeks count from that of this day. Without it, every week will do. */
  readonly startDate?: Day;
  readonly weekStartsOn: WeekdayNumber;
}

export const isDayInRepetition = ({ day, repetition, startDate, weekStartsOn }: RepetitionTest): boolean => {
  if (!repetition.days.some((weekday) => weekday === day.day())) return false;
  if (!startDate) return true;
  const days = startOfWeek(day, weekStartsOn).diff(startOfWeek(startDate, weekStartsOn), "day", true);
  // A week in which the clocks change is an hour longer or shorter.
  const weeks = Math.round(days / 7);
  return weeks >= 0 && weeks % repetition.frequency === 0;
};

/**
 * The first tap starts a range, the second ends it. A tap before the start, or after a whole range, starts anew; with
 * `keepsStart` only the former. The start is the beginning of its day and the end the end of its day.
 */
export const handleDatePress = (
  day: DateTime,
  startDate: Day,
  endDate: Day,
  onChange: (days: readonly (DateTime | undefined)[]) => void,
  keepsStart = false,
): void => {
  const isEnd = keepsStart || !endDate;
  if (startDate && isEnd && !day.isBefore(startDate, "day")) onChange([startDate, day.endOf("day")]);
  else onChange([day.startOf("day"), undefined]);
};

export interface Limits {
  /** The first and the last selectable day. */
  readonly maxStartDate: DateTime;
  readonly maxEndDate: DateTime;
  /** Days that may not be chosen, in unix seconds. */
  readonly invalidTimestamps?: readonly number[];
}

export interface InvalidPress {
  /** Absent where no invalid days were given. */
  readonly isInvalidDate?: boolean;
  readonly isOutOfRange: boolean;
}

export const checkDay = (
  day: DateTime,
  { maxStartDate, maxEndDate, invalidTimestamps }: Limits,
): InvalidPress => ({
  isInvalidDate: invalidTimestamps?.some((time) => day.isSame(time * 1000, "day")),
  isOutOfRange: day.isBefore(maxStartDate, "day") || day.isAfter(maxEndDate, "day"),
});

/** Its name in test identifiers, and where the keyboard finds its days. */
export const getMonthId = ({ month }: CalendarMonth): string => `month-${month.format("YYYY-MM-DD")}`;

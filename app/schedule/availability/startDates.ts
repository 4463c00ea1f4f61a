import {
  type DateRepetition,
  isDayInRepetition,
  REPETITION_WEEK_STARTS_ON,
} from "../../components/dateRange/helpers";
import { type DateTime, fromSeconds, now } from "../../core/time";
import { WeekdayNumber } from "../../core/time/calendar";
import { NUM_DAYS_IN_WEEK } from "../constants";
import { getStartOfDayTimestamp } from "../model/dates";

/** The last day on which a change can begin. */
export const getLastStartDay = (): DateTime => now().add(4, "month").endOf("month");

/** The day that was chosen before, unless it is too early by now. */
export const determineStartTimestampBasedOnMinAndOriginal = (
  minStartTimestamp: number,
  originalStartTimestamp: number | undefined,
): number | undefined =>
  originalStartTimestamp !== undefined && originalStartTimestamp >= minStartTimestamp
    ? originalStartTimestamp
    : undefined;

/**
 * The first day of an exception, no earlier than `firstDay`. Its weeks count from the day that was chosen before, so that
 * they stay the same when that day has passed or the weekdays have changed.
 */
export const determineStartTimestampBasedOnRepetition = (
  firstDay: number,
  originalStartTimestamp: number | undefined,
  repetition: DateRepetition,
): number | undefined => {
  if (originalStartTimestamp === undefined) return undefined;
  const startDate = fromSeconds(originalStartTimestamp);
  const first = fromSeconds(Math.max(firstDay, originalStartTimestamp));
  const days = Array.from({ length: (repetition.frequency + 1) * NUM_DAYS_IN_WEEK }, (_, day) =>
    first.add(day, "day").startOf("day"),
  );
  return days
    .find((day) => isDayInRepetition({ day, repetition, startDate, weekStartsOn: REPETITION_WEEK_STARTS_ON }))
    ?.unix();
};

/**
 * The start of an exception that takes the place of one in force. It keeps the weeks of that one: it starts today, or with
 * the next week that the old one covers. With another number of weeks it begins anew today.
 */
export const determineReplacementStartTimestamp = (
  formerStart: number,
  formerFrequency: number | undefined,
  frequency: number,
): number => {
  const today = getStartOfDayTimestamp();
  if (frequency !== formerFrequency) return today;
  const wholeWeeks = { days: Object.values(WeekdayNumber), frequency, type: "weeks" } as const;
  return determineStartTimestampBasedOnRepetition(today, formerStart, wholeWeeks) ?? today;
};

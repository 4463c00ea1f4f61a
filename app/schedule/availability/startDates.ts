import { type DateTime, fromSeconds, now } from "../../core/time";
import type { WeekdayNumber } from "../../core/time/calendar";
import { NUM_DAYS_IN_WEEK } from "../constants";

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

/** The chosen day, or the next one on which the exception applies. */
export const determineStartTimestampBasedOnRepetition = (
  originalStartTimestamp: number | undefined,
  weekdays: readonly WeekdayNumber[],
): number | undefined => {
  if (originalStartTimestamp === undefined) return undefined;
  const start = fromSeconds(originalStartTimestamp).startOf("day");
  return Array.from({ length: NUM_DAYS_IN_WEEK }, (_, days) => start.add(days, "day"))
    .find((day) => weekdays.some((weekday) => weekday === day.day()))
    ?.unix();
};

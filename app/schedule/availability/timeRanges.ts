import { ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { formatInTwoDigitString } from "../../core/time/durations";
import { NUM_HOURS_IN_DAY } from "../constants";
import { ScheduleAvailabilityType } from "../enums";
import type { TimeRange } from "./records";

// A business day lasts 24 hours from the hour at which it starts, and may end on the next day of the calendar. Hours
// are those that a clock shows, so the two days a year on which clocks change need no special care.

const MINUTES_IN_HOUR = 60;
const MINUTES_IN_DAY = NUM_HOURS_IN_DAY * MINUTES_IN_HOUR;

/**
 * Stored for a day without availability. It lies within one hour, so it is neither inverted nor all day, whenever days
 * start.
 */
export const UNAVAILABLE_TIME_RANGE: TimeRange = {
  startHour: 0,
  startMinute: 0,
  endHour: 0,
  endMinute: 59,
  type: ScheduleAvailabilityType.Unavailable,
};

/** From the hour at which the business day starts to the minute before the next one. */
export const setUpAllDayTimeRange = (startHour: number): TimeRange => ({
  startHour,
  startMinute: 0,
  endHour: (startHour + NUM_HOURS_IN_DAY - 1) % NUM_HOURS_IN_DAY,
  endMinute: 59,
  type: ScheduleAvailabilityType.Available,
});

export const areSameTimes = (one: TimeRange, other: TimeRange): boolean =>
  one.startHour === other.startHour &&
  one.startMinute === other.startMinute &&
  one.endHour === other.endHour &&
  one.endMinute === other.endMinute;

export const checkIfTimeRangeIsAllDay = (range: TimeRange, dayStartHour: number): boolean =>
  areSameTimes(range, setUpAllDayTimeRange(dayStartHour));

/** Whether a range that ends in this hour ends after midnight. */
const checkIfTimeRangeEndsNextDay = (hour: number, dayStartHour: number): boolean => hour < dayStartHour;

/** Seconds from the midnight before the business day starts. */
export const hourMinToDaySpecificTimestamp = ({
  dayStartHour,
  hour,
  minute,
}: {
  readonly dayStartHour: number;
  readonly hour: number;
  readonly minute: number;
}): number => {
  const hours = checkIfTimeRangeEndsNextDay(hour, dayStartHour) ? hour + NUM_HOURS_IN_DAY : hour;
  return (hours * MINUTES_IN_HOUR + minute) * ONE_MINUTE_IN_SECONDS;
};

export const timeRangeToTimestampRange = (
  { startHour, startMinute, endHour, endMinute }: TimeRange,
  dayStartHour: number,
): readonly [start: number, end: number] => [
  hourMinToDaySpecificTimestamp({ dayStartHour, hour: startHour, minute: startMinute }),
  hourMinToDaySpecificTimestamp({ dayStartHour, hour: endHour, minute: endMinute }),
];

/** The hour and minute of a clock so many seconds after midnight. */
export const timestampToHourMin = (seconds: number): { readonly hour: number; readonly minute: number } => {
  const minutes = Math.floor(seconds / ONE_MINUTE_IN_SECONDS) % MINUTES_IN_DAY;
  return { hour: Math.floor(minutes / MINUTES_IN_HOUR), minute: minutes % MINUTES_IN_HOUR };
};

/** Whether a range ends before it has begun, or at the same moment. */
export const checkTimeRangeForInvertedTimes = (range: TimeRange, dayStartHour: number): boolean => {
  const [start, end] = timeRangeToTimestampRange(range, dayStartHour);
  return end <= start;
};

export const checkTimeRangeForOverlapsOnDay = ({
  currentTimeRangeIndex,
  dayStartHour,
  timeRangesOnDay,
}: {
  readonly currentTimeRangeIndex: number;
  readonly dayStartHour: number;
  readonly timeRangesOnDay: readonly TimeRange[];
}): boolean => {
  const ranges = timeRangesOnDay.map((range) => timeRangeToTimestampRange(range, dayStartHour));
  const current = ranges[currentTimeRangeIndex];
  if (!current) return false;
  const [start, end] = current;
  return ranges.some((range) => range !== current && start < range[1] && end > range[0]);
};

/** The length of a range in minutes, also past midnight. */
export const calculateMinuteDurationOfTimeRange = ({
  startHour,
  startMinute,
  endHour,
  endMinute,
}: TimeRange): number =>
  ((endHour - startHour) * MINUTES_IN_HOUR + endMinute - startMinute + MINUTES_IN_DAY) % MINUTES_IN_DAY;

/** The form in which the server has times: "09:05". */
export const convertHourAndMinuteTo24HrString = (hour: number, minute: number): string =>
  [hour, minute].map(formatInTwoDigitString).join(":");

export const sortByStart = <Range extends TimeRange>(
  ranges: readonly Range[],
  dayStartHour: number,
): readonly Range[] =>
  ranges.toSorted(
    (one, other) =>
      timeRangeToTimestampRange(one, dayStartHour)[0] - timeRangeToTimestampRange(other, dayStartHour)[0],
  );

/** Whether somebody can work at some time of the day. */
export const isDayAvailable = (timeRangesOnDay: readonly TimeRange[]): boolean =>
  timeRangesOnDay.length > 0 &&
  timeRangesOnDay.every(({ type }) => type !== ScheduleAvailabilityType.Unavailable);

export const isAvailableAllDay = (timeRangesOnDay: readonly TimeRange[], dayStartHour: number): boolean =>
  timeRangesOnDay.length === 1 &&
  isDayAvailable(timeRangesOnDay) &&
  timeRangesOnDay.every((range) => checkIfTimeRangeIsAllDay(range, dayStartHour));

/** Whether the day needs a reason: people give one when they can't work all day. */
export const getShouldRequireReasonForDay = (
  timeRangesOnDay: readonly TimeRange[],
  dayStartHour: number,
): boolean => !isAvailableAllDay(timeRangesOnDay, dayStartHour);

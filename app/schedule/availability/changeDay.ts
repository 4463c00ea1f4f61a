import { NUM_HOURS_IN_DAY } from "../constants";
import { ScheduleAvailabilityType } from "../enums";
import type { TimeRange } from "./records";
import {
  checkIfTimeRangeIsAllDay,
  isAvailableAllDay,
  isDayAvailable,
  setUpAllDayTimeRange,
} from "./timeRanges";

// Each function here gives the ranges that a day has after a change.

type Ranges = readonly TimeRange[];

const { Available, Preferred, Unavailable } = ScheduleAvailabilityType;

/** Offered as the first range of a day. Where business days start later than nine, it begins with the day. */
export const DEFAULT_TIME_RANGE_TO_ADD: TimeRange = {
  startHour: 9,
  startMinute: 0,
  endHour: 13,
  endMinute: 0,
  type: Available,
};
const HOURS_OF_FIRST_RANGE = 4;
const HOURS_OF_FURTHER_RANGE = 2;

const getLatestEndHour = (ranges: Ranges): number => Math.max(...ranges.map(({ endHour }) => endHour));

/** Adds a range to a day. A day without hours of its own gets those of the day before. */
export const addTimeRange = ({
  currentTimeRangesOnDay,
  dayStartHour,
  previousDayTimeRanges,
}: {
  readonly currentTimeRangesOnDay: Ranges;
  readonly dayStartHour: number;
  readonly previousDayTimeRanges: Ranges;
}): Ranges => {
  const withoutAllDay = (ranges: Ranges) =>
    ranges.filter((range) => !checkIfTimeRangeIsAllDay(range, dayStartHour));
  const current = withoutAllDay(currentTimeRangesOnDay);
  const isFirst = current.length === 0;
  // From a day off there are no hours to take over.
  const previous = isDayAvailable(previousDayTimeRanges) ? withoutAllDay(previousDayTimeRanges) : [];
  if (isFirst && previous.length > 0) return previous;

  const isAllDayPreferred =
    isAvailableAllDay(currentTimeRangesOnDay, dayStartHour) && currentTimeRangesOnDay[0]?.type === Preferred;
  const startHour = isFirst
    ? Math.max(dayStartHour, DEFAULT_TIME_RANGE_TO_ADD.startHour)
    : (getLatestEndHour(current) + 1) % NUM_HOURS_IN_DAY;
  const hours = isFirst ? HOURS_OF_FIRST_RANGE : HOURS_OF_FURTHER_RANGE;
  return [
    ...current,
    {
      startHour,
      startMinute: 0,
      endHour: (startHour + hours) % NUM_HOURS_IN_DAY,
      endMinute: 0,
      type: isAllDayPreferred ? Preferred : Available,
    },
  ];
};

/** Deletes a range. With the last one gone, the person is available all day. */
export const deleteTimeRange = (index: number, timeRangesOnDay: Ranges, dayStartHour: number): Ranges => {
  const left = timeRangesOnDay.toSpliced(index, 1);
  return left.length > 0 ? left : [setUpAllDayTimeRange(dayStartHour)];
};

export const updateTimeRangeAtIndex = (
  index: number,
  timeRangesOnDay: Ranges,
  timeRange: TimeRange,
): Ranges => timeRangesOnDay.with(index, timeRange);

export const toggleIsPreferredTimeRange = (index: number, timeRangesOnDay: Ranges): Ranges =>
  timeRangesOnDay.map((range, at) =>
    at === index ? { ...range, type: range.type === Preferred ? Available : Preferred } : range,
  );

export const toggleIsAvailableOnDay = ({
  dayStartHour,
  isSwitchOn,
}: {
  readonly dayStartHour: number;
  readonly isSwitchOn: boolean;
}): Ranges => {
  const allDay = setUpAllDayTimeRange(dayStartHour);
  return [isSwitchOn ? allDay : { ...allDay, type: Unavailable }];
};

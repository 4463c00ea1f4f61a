import { validateReason } from "../validateReason";
import type { TimeRange, WeekAvailability } from "./records";
import {
  checkIfTimeRangeIsAllDay,
  checkTimeRangeForInvertedTimes,
  checkTimeRangeForOverlapsOnDay,
  getShouldRequireReasonForDay,
} from "./timeRanges";

export const checkWeekForInvertedTimeRange = (dayStartHour: number, week: WeekAvailability): boolean =>
  week.some(({ timeRangesOnDay }) =>
    timeRangesOnDay.some((range) => checkTimeRangeForInvertedTimes(range, dayStartHour)),
  );

export const checkWeekForOverlappingTimeRanges = (dayStartHour: number, week: WeekAvailability): boolean =>
  week.some(({ timeRangesOnDay }) =>
    timeRangesOnDay.some((_range, currentTimeRangeIndex) =>
      checkTimeRangeForOverlapsOnDay({ currentTimeRangeIndex, dayStartHour, timeRangesOnDay }),
    ),
  );

const isAllDayOfAnotherStart = (range: TimeRange, dayStartHour: number): boolean =>
  range.startHour !== dayStartHour && checkIfTimeRangeIsAllDay(range, range.startHour);

/** Whether the hours in effect no longer fit the company's day, whose start may have moved since. */
export const checkIfShouldShowWarningMessage = ({
  isCurrentAvailability,
  dayStartHour,
  weekAvailability,
}: {
  readonly isCurrentAvailability: boolean;
  readonly dayStartHour: number;
  readonly weekAvailability: WeekAvailability | undefined;
}): boolean =>
  isCurrentAvailability &&
  weekAvailability !== undefined &&
  (checkWeekForInvertedTimeRange(dayStartHour, weekAvailability) ||
    checkWeekForOverlappingTimeRanges(dayStartHour, weekAvailability) ||
    weekAvailability.some(({ timeRangesOnDay }) =>
      timeRangesOnDay.some((range) => isAllDayOfAnotherStart(range, dayStartHour)),
    ));

/** The week with a mark on each day that lacks its reason, or nothing where none does. */
export const checkWeekDaysForMissingReasons = (
  dayStartHour: number,
  week: WeekAvailability,
): WeekAvailability | undefined => {
  const marked = week.map((day) => {
    const reasonError = validateReason(day.reason);
    return reasonError && getShouldRequireReasonForDay(day.timeRangesOnDay, dayStartHour)
      ? { ...day, reasonError }
      : day;
  });
  return marked.some((day, index) => day !== week[index]) ? marked : undefined;
};

/** For a day that is given those of the day before: they are new there. */
export const getPreviousDayTimeRanges = (week: WeekAvailability, dayIndex: number): readonly TimeRange[] =>
  (week[dayIndex - 1]?.timeRangesOnDay ?? []).map(
    ({ requestId: _requestId, repetitionTimeId: _repetitionTimeId, ...range }) => range,
  );

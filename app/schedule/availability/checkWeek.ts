import { validateReason } from "../validateReason";
import { toggleIsAvailableOnDay } from "./changeDay";
import type { TimeRange, WeekAvailability } from "./records";
import {
  checkIfTimeRangeIsAllDay,
  checkTimeRangeForInvertedTimes,
  checkTimeRangeForOverlapsOnDay,
  getShouldRequireReasonForDay,
  isDayAvailable,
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

/** Whether hours no longer fit the company's day, whose start may have changed since. */
const isOutdated = (dayStartHour: number, week: WeekAvailability): boolean =>
  checkWeekForInvertedTimeRange(dayStartHour, week) ||
  checkWeekForOverlappingTimeRanges(dayStartHour, week) ||
  week.some(({ timeRangesOnDay }) =>
    timeRangesOnDay.some((range) => isAllDayOfAnotherStart(range, dayStartHour)),
  );

export const checkIfShouldShowWarningMessage = ({
  isCurrentAvailability,
  dayStartHour,
  weekAvailability,
}: {
  readonly isCurrentAvailability: boolean;
  readonly dayStartHour: number;
  readonly weekAvailability: WeekAvailability | undefined;
}): boolean =>
  isCurrentAvailability && weekAvailability !== undefined && isOutdated(dayStartHour, weekAvailability);

/** Renews outdated hours of days off. People don't see those hours, and so couldn't mend them. */
export const renewDaysOff = (dayStartHour: number, week: WeekAvailability): WeekAvailability =>
  week.map((day) =>
    !isDayAvailable(day.timeRangesOnDay) && isOutdated(dayStartHour, [day])
      ? { ...day, timeRangesOnDay: toggleIsAvailableOnDay({ dayStartHour, isSwitchOn: false }) }
      : day,
  );

/** Marks each day that lacks its reason. Undefined if none does. */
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

/** The hours of the day before, for a copy: without the ids by which the server knows them there. */
export const getPreviousDayTimeRanges = (week: WeekAvailability, dayIndex: number): readonly TimeRange[] =>
  (week[dayIndex - 1]?.timeRangesOnDay ?? []).map(
    ({ requestId: _requestId, repetitionTimeId: _repetitionTimeId, ...range }) => range,
  );

import type { TimeRange, WeekAvailability } from "./records";
import {
  checkIfTimeRangeIsAllDay,
  checkTimeRangeForInvertedTimes,
  checkTimeRangeForOverlapsOnDay,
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

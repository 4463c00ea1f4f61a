/*
 * Turns a week of time ranges into the data for a write to the server, either as a whole
 * availability group or as the hours of an exception. Both builders flatten the week into pairs of
 * day and range, send each pair through the same conversion, and then move its days and time into
 * a repetition. The group also deals with the ids of existing records, approval and the preferred
 * type, while an exception adds only its interval.
 */
import { ScheduleAvailabilityType, weekdayNumberToDayOfTheWeek } from "../enums";
import type { DayAvailability, TimeRange, WeekAvailability } from "./records";
import {
  calculateMinuteDurationOfTimeRange,
  checkIfTimeRangeIsAllDay,
  convertHourAndMinuteTo24HrString,
  getShouldRequireReasonForDay,
} from "./timeRanges";

// Hours in the form that the server takes: one entry for each range of a day.

const writeRange = (
  { reason, timeRangesOnDay, weekdayNumber }: DayAvailability,
  range: TimeRange,
  dayStartHour: number,
) => ({
  ...(getShouldRequireReasonForDay(timeRangesOnDay, dayStartHour) && { reason }),
  allDay: checkIfTimeRangeIsAllDay(range, dayStartHour),
  daysOfWeek: [weekdayNumberToDayOfTheWeek(weekdayNumber)],
  time: {
    startTime: convertHourAndMinuteTo24HrString(range.startHour, range.startMinute),
    timeToEnd: calculateMinuteDurationOfTimeRange(range),
    timeToEndScale: "MINUTES",
  } as const,
});

/**
 * Days without ranges drop out, and the order is kept. A Monday with two ranges and a Tuesday with
 * none give two pairs, both for Monday.
 */
const getRanges = (week: WeekAvailability) =>
  week.flatMap((day) => day.timeRangesOnDay.map((range) => ({ day, range })));

interface GroupToWrite {
  readonly allowPreferred: boolean;
  readonly dayStartHour: number;
  /**
   * Decides whether ids go out at all. When false, neither the group nor its entries carry one,
   * even if the ranges have them.
   */
  readonly isEditFlow: boolean;
  /**
   * Anything but undefined marks the group as approved. The id itself goes out only with a new
   * group.
   */
  readonly proxyModeForPersonId: string | undefined;
  readonly scheduleAvailabilityGroupId: string | undefined;
  readonly startTimestamp: number;
  readonly weekAvailability: WeekAvailability;
}

export const buildAvailabilityGroupToCreateOrUpdate = ({
  allowPreferred,
  dayStartHour,
  isEditFlow,
  proxyModeForPersonId,
  scheduleAvailabilityGroupId,
  startTimestamp,
  weekAvailability,
}: GroupToWrite) => {
  const ranges = getRanges(weekAvailability);
  const scheduleAvailabilities = ranges.map(({ day, range }, index) => {
    const { time, daysOfWeek, ...entry } = writeRange(day, range, dayStartHour);
    // With the request ids a, a, b at the indexes 0, 1, 2, the search below finds 0, 0, 2. The
    // first a and the b keep their ids, and the second a goes out without any, neither for the
    // entry nor for its repetition time.
    const { requestId, repetitionTimeId, type } = range;
    // A record of the server may stand for several days. Only the first one keeps it, or they would overwrite each other.
    const isKept =
      isEditFlow &&
      requestId !== undefined &&
      ranges.findIndex((other) => other.range.requestId === requestId) === index;
    return {
      ...(isKept && { id: requestId }),
      ...entry,
      repetition: {
        daysOfWeek,
        repetitionTimes: [{ ...(isKept && { id: repetitionTimeId }), ...time }],
      },
      type:
        type === ScheduleAvailabilityType.Preferred && !allowPreferred
          ? ScheduleAvailabilityType.Available
          : type,
    };
  });
  return {
    ...(isEditFlow && { id: scheduleAvailabilityGroupId }),
    ...(proxyModeForPersonId !== undefined && { isApproved: true }),
    ...(proxyModeForPersonId !== undefined && !isEditFlow && { personId: proxyModeForPersonId }),
    scheduleAvailabilities,
    startTimestamp,
  };
};

interface ExceptionToWrite {
  readonly dayStartHour: number;
  readonly exceptionWeekFrequency: number;
  readonly weekAvailability: WeekAvailability;
}

/** All hours of an exception, which replace those that the server has. */
export const buildExceptionScheduleAvailabilitiesToCreate = ({
  dayStartHour,
  exceptionWeekFrequency,
  weekAvailability,
}: ExceptionToWrite) =>
  getRanges(weekAvailability).map(({ day, range }) => {
    // The time and the days are taken out of the entry because they belong inside the repetition.
    // What stays is allDay and, where the day requires it, the reason.
    const { time, daysOfWeek, ...entry } = writeRange(day, range, dayStartHour);
    return {
      ...entry,
      repetition: { daysOfWeek, intervalAmount: exceptionWeekFrequency, repetitionTimes: [time] },
      type: range.type,
    };
  });

/*
 * Builds the week that is shown and edited, either from defaults or from the repeating records of
 * the server. Records hold a start and a length, which become clock hours here, and are then
 * gathered by day in a map whose insertion order is the order of the week. A prepared map gives a
 * full week, while without one only the days named by records appear, as an exception needs.
 * Ranges stay in the order of the records until they are sorted in a separate step.
 */
import { DAYS_OF_THE_WEEK, type WeekdayNumber } from "../../core/time/calendar";
import { convertToSeconds, DURATION_UNITS } from "../../core/time/durations";
import { NUM_DAYS_IN_WEEK } from "../constants";
import {
  type DayOfTheWeek,
  dayOfTheWeekToWeekdayNumber,
  ScheduleAvailabilityType,
  weekdayNumberToDayOfTheWeek,
} from "../enums";
import type { DayAvailability, RepeatingAvailability, TimeRange, WeekAvailability } from "./records";
import {
  hourMinToDaySpecificTimestamp,
  setUpAllDayTimeRange,
  sortByStart,
  timestampToHourMin,
  UNAVAILABLE_TIME_RANGE,
} from "./timeRanges";

/**
 * The order in which days are inserted is the order in which they are shown.
 */
type WeekAvailabilityMap = ReadonlyMap<DayOfTheWeek, DayAvailability>;
type Repetition = NonNullable<RepeatingAvailability["repetition"]>;
type RepetitionTime = NonNullable<Repetition["repetitionTimes"]>[number];

/**
 * Wraps after Saturday: a week from 1 on gives 1, 2, 3, 4, 5, 6, 0.
 */
const getWeekdays = (weekStartsOn: WeekdayNumber): readonly WeekdayNumber[] =>
  Array.from(
    { length: NUM_DAYS_IN_WEEK },
    (_, at) => ((weekStartsOn + at) % NUM_DAYS_IN_WEEK) as WeekdayNumber,
  );

/** All seven days in the order of the company's week, still without ranges. */
export const setUpWeekAvailabilityMap = (weekStartsOn: WeekdayNumber): WeekAvailabilityMap =>
  new Map(
    getWeekdays(weekStartsOn).map((weekdayNumber) => [
      weekdayNumberToDayOfTheWeek(weekdayNumber),
      { weekdayNumber, timeRangesOnDay: [] },
    ]),
  );

/** The week that people begin with who have never said when they can work: available all the time. */
export const setUpWeekAvailability = ({
  dayStartHour,
  weekStartsOn,
}: {
  readonly dayStartHour: number;
  readonly weekStartsOn: WeekdayNumber;
}): WeekAvailability =>
  getWeekdays(weekStartsOn).map((weekdayNumber) => ({
    weekdayNumber,
    timeRangesOnDay: [setUpAllDayTimeRange(dayStartHour)],
  }));

/**
 * The end is worked out from start and length. 21:30 and 240 minutes give minute 1530, which is 90
 * past midnight, so 1:30.
 */
const readTimeRange = ({ id, type }: RepeatingAvailability, time: RepetitionTime): TimeRange => {
  const [startHour = 0, startMinute = 0] = (time.startTime ?? "").split(":").map(Number);
  // A unit that is missing or unknown is read as minutes.
  const unit = DURATION_UNITS.find((name) => name === time.timeToEndScale) ?? "MINUTES";
  // A day start of 0 keeps the hour from being moved to the next day, so this is simply the time
  // since midnight.
  const start = hourMinToDaySpecificTimestamp({ dayStartHour: 0, hour: startHour, minute: startMinute });
  const end = timestampToHourMin(start + convertToSeconds(time.timeToEnd ?? 0, unit));
  return {
    startHour,
    startMinute,
    endHour: end.hour,
    endMinute: end.minute,
    // A type that this version doesn't know counts as unavailable, so that nobody is planned by mistake.
    type:
      Object.values(ScheduleAvailabilityType).find((known) => known === type) ??
      ScheduleAvailabilityType.Unavailable,
    requestId: id,
    repetitionTimeId: time.id,
  };
};

/** Fills the days of the map. Days that only the server names come after them. */
export const buildWeekAvailabilityFromRepetitions = ({
  initialWeekAvailabilityMap,
  scheduleAvailabilities,
}: {
  readonly initialWeekAvailabilityMap?: WeekAvailabilityMap;
  readonly scheduleAvailabilities?: readonly RepeatingAvailability[] | null;
}): WeekAvailability => {
  // A copy, so that the map passed in stays unchanged. Without one it starts empty.
  const days = new Map(initialWeekAvailabilityMap);
  for (const availability of scheduleAvailabilities ?? []) {
    const { daysOfTheWeek, repetitionTimes } = availability.repetition ?? {};
    // Made once per record and put on each day it names, so those days share the same ids.
    const ranges = (repetitionTimes ?? []).map((time) => readTimeRange(availability, time));
    for (const name of daysOfTheWeek ?? []) {
      const day = DAYS_OF_THE_WEEK.find((known) => known === name);
      // Skips names that are no weekday, and records without times, whose reason is then not taken
      // over either.
      if (!day || ranges.length === 0) continue;
      // Setting a day that is there already keeps its place in the order. Ranges of several
      // records add up, but the reason of the last one replaces those before.
      days.set(day, {
        weekdayNumber: dayOfTheWeekToWeekdayNumber(day),
        timeRangesOnDay: [...(days.get(day)?.timeRangesOnDay ?? []), ...ranges],
        reason: availability.reason ?? "",
      });
    }
  }
  // Only days of the prepared map can still be empty here. They get the marker, so that no day
  // leaves without a range.
  return [...days.values()].map((day) =>
    day.timeRangesOnDay.length > 0 ? day : { ...day, timeRangesOnDay: [UNAVAILABLE_TIME_RANGE] },
  );
};

/**
 * Sorts within each day and leaves the order of days alone. With days from 4 on, a range at 1:00
 * comes after one at 20:00.
 */
export const sortTimeRanges = (week: WeekAvailability, dayStartHour: number): WeekAvailability =>
  week.map((day) => ({ ...day, timeRangesOnDay: sortByStart(day.timeRangesOnDay, dayStartHour) }));

export const getExceptionDaysFromWeekAvailability = (week: WeekAvailability): readonly WeekdayNumber[] =>
  week.map(({ weekdayNumber }) => weekdayNumber);

/** Sorts weekdays with Sunday as the last. */
export const sortDayNumbersStartingFromMonday = (days: readonly WeekdayNumber[]): readonly WeekdayNumber[] =>
  days.toSorted((one, other) => (one || NUM_DAYS_IN_WEEK) - (other || NUM_DAYS_IN_WEEK));

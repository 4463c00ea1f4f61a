import { type DateTime, onDay } from "../../../core/time";
import { findIntervalUnit, type Interval, type IntervalUnit } from "../../../core/time/intervals";
import type { schedulesQuery$data } from "./__generated__/schedulesQuery.graphql";

export type ListSchedule = NonNullable<
  NonNullable<schedulesQuery$data["listTemplate"]>["listSchedules"]
>[number];
export type DisplayTime = ListSchedule["displayTimes"][number];
type Countdown = NonNullable<DisplayTime["timeToComplete"]>;

/** A time by the clock on the wall, without a date. */
export interface TimeOfDay {
  readonly hour: number;
  readonly minute: number;
}

/** Uses a day without a change of clocks, on which every time of day exists. */
export const toDateTime = ({ hour, minute }: TimeOfDay): DateTime =>
  onDay("2000-01-01").hour(hour).minute(minute);

const isLocationLevelSchedule = ({ isActive, location }: ListSchedule): boolean =>
  isActive && location != null;
export const isContentGroupLevelSchedule = ({ isActive, location }: ListSchedule): boolean =>
  isActive && location == null;

/** A location's own schedules for a template replace those that the template came with. */
export const filterOutHigherLevelSchedules = (
  schedules: readonly ListSchedule[],
): readonly ListSchedule[] => {
  const own = schedules.filter(isLocationLevelSchedule);
  return own.length > 0 ? own : schedules;
};

export interface ScheduleRow extends ListSchedule {
  readonly key: string;
}

/** Makes a row for each time of day. Rows of one schedule share its id. */
export const getFlattenedSchedules = (schedules: readonly ListSchedule[]): readonly ScheduleRow[] =>
  schedules.flatMap((schedule) => {
    const { id, displayTimes } = schedule;
    if (displayTimes.length < 2) return [{ ...schedule, key: `${id}${displayTimes[0]?.id ?? ""}` }];
    return displayTimes
      .filter(({ isActive }) => isActive)
      .map((time) => ({ ...schedule, displayTimes: [time], key: `${id}${time.id}` }));
  });

/** The schedule of a row, with its active times only. */
export const getMatchingListSchedule = (
  id: string,
  schedules: readonly ListSchedule[],
): ListSchedule | undefined => {
  const schedule = schedules.find((other) => other.id === id);
  return schedule && { ...schedule, displayTimes: schedule.displayTimes.filter(({ isActive }) => isActive) };
};

/** The values of a new schedule. */
export const DEFAULT_DUE_TIME: Interval = [8, "Hours"];
export const DEFAULT_EXPIRE_TIME: Interval = [9, "Hours"];

const COUNTDOWN_UNITS = {
  Minutes: "MINUTE",
  Hours: "HOUR",
  Days: "DAY",
  Weeks: "WEEK",
  Months: "MONTH",
} as const;

const getCountdownUnit = (unit: string): IntervalUnit => findIntervalUnit(unit) ?? "Hours";

/** Null means never. So does a count of 0, which would make a list late as soon as it appears. */
export const getFormattedCountDownTime = (countdown: Countdown | null | undefined): Interval | null =>
  countdown && countdown.time > 0 ? [countdown.time, getCountdownUnit(countdown.unit)] : null;

export const getCountDownTime = (interval: Interval | null): Countdown | null =>
  interval && interval[0] > 0 ? { time: interval[0], unit: COUNTDOWN_UNITS[interval[1]] } : null;

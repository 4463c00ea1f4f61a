import { groupBy } from "../../core/records/groupBy";
import { fromSeconds } from "../../core/time";
import type { WeekdayNumber } from "../../core/time/calendar";
import { getHoursFromSeconds } from "../../core/time/durations";
import { NUM_DAYS_IN_WEEK } from "../constants";
import { ScheduleAvailabilityType, ShiftStatus } from "../enums";
import {
  getDayTimestamp,
  getNextDayTimestamp,
  getStartOfWeekTimestamp,
  getWeekWindow,
  timestampToShortDate,
} from "./dates";
import { formatRawAllScheduleEvents, type TimeOffMark } from "./events";
import type { AllowedShiftStatus, Connection, FormattedShift, PersonId, ScheduleEvent } from "./records";
import { isPerson } from "./shiftStatus";

export interface StructuredScheduleDay {
  readonly timestamp: number;
  readonly title: string;
  /** Shifts that begin on this day, sorted by their start. */
  readonly shifts: readonly FormattedShift[];
  readonly hasTimeOff: boolean;
}

export interface StructuredScheduleWeek {
  /** The first day of the week. */
  readonly timestamp: number;
  readonly title: string;
  readonly totalHoursOfWeek: number;
  readonly data: readonly StructuredScheduleDay[];
}

export type StructuredSchedule = readonly StructuredScheduleWeek[];

/**
 * Leaves out `Mine`: nearly all shifts here are the person's own, and a coworker's shift of a trade must not pass for
 * one of them.
 */
export const ALLOWED_IN_SCHEDULE: AllowedShiftStatus = {
  [ShiftStatus.TradeRequest]: true,
  [ShiftStatus.TradePending]: true,
  [ShiftStatus.GhostTrade]: true,
  [ShiftStatus.DropRequest]: true,
  [ShiftStatus.DropPending]: true,
  [ShiftStatus.PickupPending]: true,
  [ShiftStatus.AvailablePickup]: true,
};

/** Hides requests from others: a card tells its person what they have asked for. */
export const ALLOWED_IN_SCHEDULE_OF_OTHERS: AllowedShiftStatus = Object.fromEntries(
  Object.keys(ALLOWED_IN_SCHEDULE).map((status) => [status, false]),
);

/** Whether approved time off touches any part of the day. */
const hasTimeOffForDay = (marks: readonly TimeOffMark[], day: number): boolean => {
  const nextDay = getNextDayTimestamp(day);
  return marks.some(
    ({ type, isApproved, startTimestamp, endTimestamp }) =>
      type === ScheduleAvailabilityType.Timeoff &&
      isApproved === true &&
      startTimestamp < nextDay &&
      endTimestamp > day,
  );
};

const getTotalHoursFromShifts = (shifts: readonly FormattedShift[], personId: PersonId) =>
  getHoursFromSeconds(
    shifts
      .filter(({ person }) => isPerson(person, personId))
      .reduce((seconds, { startTimestamp, endTimestamp }) => seconds + endTimestamp - startTimestamp, 0),
  );

interface Source {
  readonly allScheduleEvents: Connection<ScheduleEvent>;
  /** The last day whose schedule is published at this location. Others may have published more. */
  readonly lastScheduleDay: number | null | undefined;
  readonly personId: PersonId;
  readonly weekStartsOn: WeekdayNumber;
  readonly allowedShiftStatus?: AllowedShiftStatus;
}

/** The person's schedule in weeks and days, from last week on. After the last published day come only days with a shift. */
export const buildStructuredSchedule = ({
  allScheduleEvents,
  lastScheduleDay,
  personId,
  weekStartsOn,
  allowedShiftStatus,
}: Source): StructuredSchedule => {
  const allowed = { ...ALLOWED_IN_SCHEDULE, ...allowedShiftStatus };
  const { shifts, timeOff } = formatRawAllScheduleEvents(allScheduleEvents, personId, allowed);
  const lastShift = shifts.at(-1);
  if (lastScheduleDay == null && !lastShift) return [];

  const thisWeek = fromSeconds(getStartOfWeekTimestamp(weekStartsOn));
  const firstDay = thisWeek.subtract(NUM_DAYS_IN_WEEK, "day");
  const lastPublished = lastScheduleDay ?? thisWeek.subtract(1, "day").unix();
  const lastDay = Math.max(lastPublished, getDayTimestamp(lastShift?.startTimestamp ?? 0));
  const count = Math.round(fromSeconds(lastDay).diff(firstDay, "day", true)) + 1;
  const shiftsByDay = groupBy(shifts, ({ startTimestamp }) => String(getDayTimestamp(startTimestamp)));
  const days = Array.from({ length: Math.max(count, 0) }, (_, index): StructuredScheduleDay => {
    const timestamp = firstDay.add(index, "day").startOf("day").unix();
    return {
      timestamp,
      title: timestampToShortDate(timestamp),
      shifts: shiftsByDay.get(String(timestamp)) ?? [],
      hasTimeOff: hasTimeOffForDay(timeOff, timestamp),
    };
  });

  const weeks = Array.from({ length: Math.ceil(days.length / NUM_DAYS_IN_WEEK) }, (_, index) => {
    const week = days.slice(index * NUM_DAYS_IN_WEEK, (index + 1) * NUM_DAYS_IN_WEEK);
    const timestamp = week[0]!.timestamp;
    const data = week.filter((day) => day.timestamp <= lastPublished || day.shifts.length > 0);
    return {
      timestamp,
      title: getWeekWindow(timestamp, weekStartsOn),
      totalHoursOfWeek: getTotalHoursFromShifts(
        data.flatMap((day) => day.shifts),
        personId,
      ),
      data,
    };
  });
  return weeks.filter(({ data }) => data.length > 0);
};

const listShifts = (schedule: StructuredSchedule): readonly FormattedShift[] =>
  schedule.flatMap((week) => week.data.flatMap((day) => day.shifts));

/** Routes name a shift by its `parentId`. */
export const getScheduleShiftById = (
  id: string | null | undefined,
  schedule: StructuredSchedule,
): FormattedShift | undefined =>
  id ? listShifts(schedule).find(({ parentId }) => parentId === id) : undefined;

/** The `parentId` of each shift, in order. */
export const extractShiftIdsFromSchedule = (schedule: StructuredSchedule): readonly string[] =>
  listShifts(schedule).flatMap(({ parentId }) => parentId ?? []);

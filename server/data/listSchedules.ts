import { fromSeconds } from "../../app/core/time";
import { DAYS_OF_THE_WEEK } from "../../app/core/time/calendar";
import { addInterval, findIntervalUnit } from "../../app/core/time/intervals";
import type { LocationDatabase } from "./locationDatabase";
import { readRecords } from "./records";

interface Countdown {
  readonly time: number;
  readonly unit: string;
}

/** When a list shows, in local time. From then on it counts down to its deadline and its end. */
export interface DisplayTime {
  readonly hour: number;
  readonly minute: number;
  readonly timeToComplete?: Countdown | null;
  readonly timeToExpire?: Countdown | null;
}

/** Exactly one of the three is set. */
interface DaysToRepeat {
  readonly daysOfTheWeek?: {
    readonly days: readonly string[];
    readonly weeksInMonth: readonly string[];
  } | null;
  readonly daysOfTheMonth?: readonly string[] | null;
  readonly interval?: {
    readonly repeatInterval: { readonly number: number; readonly unit: string };
    readonly startTimestamp: number;
  } | null;
}

export interface ListSchedule {
  readonly id: string;
  readonly listTemplateId: string;
  readonly isActive: boolean;
  /** False where the owner of the template has set it, for all locations. */
  readonly isOwn: boolean;
  readonly displayTimes: readonly (DisplayTime & { readonly id: string })[];
  readonly daysToRepeat: DaysToRepeat;
  /** 0 is January. */
  readonly monthsToRepeat: readonly number[];
  /** When it was last changed, in unix seconds. It makes no lists for times before that. */
  readonly since: number;
}

/** A list to be made. Times are unix seconds. */
export interface PlannedList {
  readonly schedule: ListSchedule;
  readonly shows: number;
  readonly due: number | null;
  readonly expires: number | null;
}

/**
 * The schedules that make lists. For a template that the location has schedules of its own for, those of its owner
 * don't count.
 */
export function schedulesInForce(database: LocationDatabase): readonly ListSchedule[] {
  const active = readRecords<ListSchedule>(database, "ListSchedule").filter(({ isActive }) => isActive);
  const own = new Set(active.filter(({ isOwn }) => isOwn).map(({ listTemplateId }) => listTemplateId));
  return active.filter(({ isOwn, listTemplateId }) => isOwn || !own.has(listTemplateId));
}

/** SQL: whether people have answered anything in a list. Values that it has taken over from the last one don't count. */
export const isAnsweredSql = (list: string): string =>
  `EXISTS (SELECT 1 FROM ListInstance part JOIN ItemResult item ON item.listInstanceId = part.id
    WHERE part.rootListInstanceId = ${list}.id AND item.completionTime IS NOT NULL
      AND coalesce(item.systemRecorded, 0) = 0)`;

/** Counts days by the calendar, since a day on which the clocks change has no 24 hours. */
const dayNumber = (date: Date) =>
  Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / (24 * 3600 * 1000);

function isOn(day: Date, { daysToRepeat, monthsToRepeat }: ListSchedule): boolean {
  if (!monthsToRepeat.includes(day.getMonth())) return false;
  const { daysOfTheWeek, daysOfTheMonth, interval } = daysToRepeat;
  const date = day.getDate();
  if (daysOfTheWeek)
    return (
      daysOfTheWeek.days.includes(DAYS_OF_THE_WEEK[day.getDay()]!) &&
      daysOfTheWeek.weeksInMonth.includes(`WEEK_${Math.ceil(date / 7)}`)
    );
  if (daysOfTheMonth) {
    const lastDate = new Date(day.getFullYear(), day.getMonth() + 1, 0).getDate();
    return daysOfTheMonth.some((name) => Math.min(Number(name.replace("DAY_", "")), lastDate) === date);
  }
  if (!interval) return false;
  const { number, unit } = interval.repeatInterval;
  const passed = dayNumber(day) - dayNumber(new Date(interval.startTimestamp * 1000));
  return passed >= 0 && passed % (unit === "WEEK" ? 7 * number : number) === 0;
}

const endOf = (shows: number, countdown: Countdown | null | undefined): number | null => {
  const unit = countdown && findIntervalUnit(countdown.unit);
  return unit ? addInterval(fromSeconds(shows), [countdown.time, unit]).unix() : null;
};

/** The lists that a schedule shows on a day. */
export function listsOn(day: Date, schedule: ListSchedule): readonly PlannedList[] {
  if (!isOn(day, schedule)) return [];
  return schedule.displayTimes
    .map(({ hour, minute, timeToComplete, timeToExpire }) => {
      const shows = new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour, minute).getTime() / 1000;
      return { schedule, shows, due: endOf(shows, timeToComplete), expires: endOf(shows, timeToExpire) };
    })
    .filter(({ shows }) => shows >= schedule.since);
}

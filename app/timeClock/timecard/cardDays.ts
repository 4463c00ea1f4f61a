/*
 * Builds one person's time card for a pay period, with an entry for each business day and the
 * totals. The punches of the query are first cut to whole minutes and brought into the shape that
 * `getStats` takes. Its results by punch and by day are then laid over the days from `getDays`, so
 * a day without work also gets an entry. No overtime levels are passed, so all worked time counts
 * as regular.
 */
import { groupBy } from "../../core/records/groupBy";
import { ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { getHoursFromSeconds } from "../../core/time/durations";
import { type LocationTime, timeUtils } from "../../core/time/locationTime";
import type { TimeclockReportQuery } from "./__generated__/TimeclockReportQuery.graphql";
import { getDays, type PayPeriod } from "./payPeriods";
import type { Stats } from "./stats";
import { getStats, type Punch, SHIFT_ACTIVITY_TYPES } from "./timeClockStats";

export type ReportPunch = NonNullable<TimeclockReportQuery["response"]["clockPunches"]>[number];

export interface CardPunch {
  readonly id: string;
  /** In unix seconds. */
  readonly clockIn: number;
  /** Null while the person is clocked in. */
  readonly clockOut: number | null;
  readonly isOnBreak: boolean;
  /** Worked seconds. */
  readonly duration: number;
}

export interface CardDay {
  /** A business day, such as "2026-03-08". */
  readonly day: string;
  readonly isToday: boolean;
  readonly punches: readonly CardPunch[];
  readonly duration: number;
  readonly breakDuration: number;
}

interface Timecard {
  readonly days: readonly CardDay[];
  readonly total: Stats;
}

/** Such as "8.50". */
export const displayHoursInDecimalFormat = (duration: number): string =>
  getHoursFromSeconds(duration).toFixed(2);

/**
 * A day without punches has no stats, which gives 0, just as a day without breaks does.
 */
export const getBreakDuration = (stats: Stats | undefined): number =>
  stats?.shiftActivitiesDurations?.[SHIFT_ACTIVITY_TYPES.BREAK] ?? 0;

/** Cuts off the seconds. The card doesn't show them, and so whoever adds up its times by hand gets the same sums. */
const cutToMinute = (time: number): number => time - (time % ONE_MINUTE_IN_SECONDS);
/**
 * Null, undefined and 0 all give null, which stands for something that is still running.
 */
const cutEnd = (time: number | null | undefined): number | null => (time ? cutToMinute(time) : null);

const toStatsPunch = ({ id, clockInTimestamp, clockOutTimestamp, shiftActivities }: ReportPunch): Punch => ({
  id,
  clockIn: cutToMinute(clockInTimestamp ?? 0),
  clockOut: cutEnd(clockOutTimestamp),
  shiftActivities: shiftActivities?.map(({ startTimestamp, endTimestamp }) => ({
    type: SHIFT_ACTIVITY_TYPES.BREAK,
    start: cutToMinute(startTimestamp ?? 0),
    end: cutEnd(endTimestamp),
  })),
});

/** The hours of one person in a pay period, from its first day to its last. */
export const getTimecard = (
  punches: readonly ReportPunch[],
  period: PayPeriod,
  company: Omit<LocationTime, "language">,
  now: number,
): Timecard => {
  const { getDay } = timeUtils(company);
  const clockPunches = punches.map(toStatsPunch);
  // The total covers all punches passed in, also those on days outside the period, so callers
  // should pass those of the period.
  const { clockPunchesStats, dayStats, ...total } = getStats(
    { person: { clockPunches } },
    { ...company, overtimeLevels: [] },
  );
  // Uses the cut clock-in and the same business days as `getStats`, so a punch stands on the day
  // that its hours count for. A shift past midnight stays whole on the day it began.
  const byDay = groupBy(clockPunches, ({ clockIn }) => getDay(clockIn));
  const today = getDay(now);
  const days = getDays(period).map((day) => ({
    day,
    isToday: day === today,
    punches: (byDay.get(day) ?? []).map(({ id, clockIn, clockOut, shiftActivities }) => ({
      id,
      clockIn,
      clockOut,
      isOnBreak: shiftActivities?.some(({ end }) => end === null) ?? false,
      duration: clockPunchesStats[id]?.totalDuration ?? 0,
    })),
    duration: dayStats[day]?.totalDuration ?? 0,
    breakDuration: getBreakDuration(dayStats[day]),
  }));
  return { days, total };
};

import { SIX_HOUR_SECONDS } from "../../core/constants";
import { nowInSeconds } from "../../core/time";
import type { ClockPunch } from "../../people/punch";
import { isClockedIn } from "./punchState";
import type { ClockedPerson, PunchSettings, ScheduleShift } from "./types";

/** Unix seconds. */
interface TimeSpan {
  readonly start: number;
  readonly end: number;
}

export const spanOf = ({ startTimestamp, endTimestamp }: Partial<ScheduleShift>): TimeSpan => ({
  start: startTimestamp ?? 0,
  end: endTimestamp ?? 0,
});

/** Touching is no overlap. */
export const getLatestOverlappingShift = <Shift extends ScheduleShift>(
  shifts: readonly Shift[],
  window: TimeSpan,
): Shift | undefined => {
  const isInside = (time: number) => window.start < time && time < window.end;
  return shifts.findLast((shift) => {
    const { start, end } = spanOf(shift);
    return isInside(start) || isInside(end) || (start < window.start && end > window.end);
  });
};

/** The shift for which somebody comes who clocks in. They may be some hours early. */
export const getShiftForClockIn = (
  shifts: readonly ScheduleShift[],
  now: number,
): ScheduleShift | undefined =>
  shifts.find((shift) => {
    const { start, end } = spanOf(shift);
    return start < now + SIX_HOUR_SECONDS && end > now;
  });

interface OpenPunch {
  readonly shifts: readonly ScheduleShift[];
  readonly punchWindow?: number | null;
  readonly latestPunch?: ClockPunch | null;
  readonly now?: number;
}

/** The shift that somebody who is clocked in works. Whoever forgot to clock in enters the very start of it. */
export const getShiftForPunch = ({
  shifts,
  punchWindow,
  latestPunch,
  now = nowInSeconds(),
}: OpenPunch): ScheduleShift | undefined =>
  getLatestOverlappingShift(shifts, {
    // Between two seconds: a shift that begins with the punch counts, one that ends with it doesn't.
    start: (latestPunch?.clockInTimestamp ?? now) + 0.5,
    end: now + (punchWindow ?? 0),
  });

interface Person extends ClockedPerson {
  readonly id: string;
}

/** From the clock-in if the person is clocked in, and else from now, until six hours ahead. */
export const getShiftsFilter = (
  person: Person,
  now: number,
  { punchWindow }: PunchSettings,
  since = (isClockedIn(person) && person.latestClockPunch?.clockInTimestamp) || now,
) => ({
  personId: person.id,
  startingBeforeTimestamp: now + SIX_HOUR_SECONDS,
  endingAfterTimestamp: since - (punchWindow ?? 0),
});

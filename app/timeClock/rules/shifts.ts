import { SIX_HOUR_SECONDS } from "../../core/constants";
import { nowInSeconds } from "../../core/time";
import type { ClockPunch } from "../../people/punch";
import { isClockedIn } from "./punchState";
import type { ClockedPerson, PunchSettings, ScheduleShift } from "./types";

/** In unix seconds. */
interface TimeSpan {
  readonly start: number;
  readonly end: number;
}

export const spanOf = ({ startTimestamp, endTimestamp }: Partial<ScheduleShift>): TimeSpan => ({
  start: startTimestamp ?? 0,
  end: endTimestamp ?? 0,
});

/** The latest shift that overlaps a window. One that only touches it doesn't count. */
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

/** The shift for a clock-in, which may be some hours early. */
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

/**
 * The shift of somebody who is clocked in. A forgotten clock-in is entered with the exact start of the shift, so that
 * has to count too.
 */
export const getShiftForPunch = ({
  shifts,
  punchWindow,
  latestPunch,
  now = nowInSeconds(),
}: OpenPunch): ScheduleShift | undefined =>
  getLatestOverlappingShift(shifts, {
    // Half a second later, so that a shift counts which begins with the punch, and not one that ends with it.
    start: (latestPunch?.clockInTimestamp ?? now) + 0.5,
    end: now + (punchWindow ?? 0),
  });

interface Person extends ClockedPerson {
  readonly id: string;
}

/**
 * Asks for shifts from the clock-in on if the person is clocked in, and else from now on, until six hours ahead. Drafts and
 * earlier versions of a shift stay on the device too, but people were told of the published one.
 */
export const getShiftsFilter = (
  person: Person,
  now: number,
  { punchWindow }: PunchSettings,
  since = (isClockedIn(person) && person.latestClockPunch?.clockInTimestamp) || now,
) => ({
  personId: person.id,
  startingBeforeTimestamp: now + SIX_HOUR_SECONDS,
  endingAfterTimestamp: since - (punchWindow ?? 0),
  includeUnpublished: false,
});

import { getLatestOverlappingShift, getShiftForClockIn, spanOf } from "./shifts";
import type { PunchSettings, PunchWithBreaks, ScheduleShift } from "./types";

/**
 * How a punch compares with the schedule and with the longest allowed shift. The server uses some of these names too.
 */
export const defaultFlags = {
  manualIn: false,
  manualOut: false,
  earlyInFlag: false,
  earlyInWithinPunchWindow: false,
  lateInWithinPunchWindow: false,
  lateInFlag: false,
  earlyOutFlag: false,
  earlyOutWithinPunchWindow: false,
  lateOutWithinPunchWindow: false,
  lateOutFlag: false,
  noShiftFlag: false,
  overMaxShift: false,
};

export type PunchFlags = Readonly<typeof defaultFlags> & { readonly shift?: ScheduleShift };

type Flag = keyof typeof defaultFlags;

/** In seconds. A running break doesn't count yet. */
export const getTotalBreakDuration = ({ shiftActivities }: PunchWithBreaks): number =>
  (shiftActivities ?? []).reduce(
    (total, { startTimestamp, endTimestamp }) =>
      startTimestamp && endTimestamp ? total + endTimestamp - startTimestamp : total,
    0,
  );

const isOverMaxShift = (
  maxShiftSeconds: number | null | undefined,
  now: number,
  punch: PunchWithBreaks | null | undefined,
): boolean => {
  if (!maxShiftSeconds || !punch?.clockInTimestamp) return false;
  return now - punch.clockInTimestamp - getTotalBreakDuration(punch) > maxShiftSeconds;
};

/** Compares a time with the planned one. Within the window before and after that, it is in time. */
const compare = (
  now: number,
  planned: number,
  punchWindow: number,
  [early, earlyWithin, lateWithin, late]: readonly [Flag, Flag, Flag, Flag],
): Flag => {
  if (now < planned) return now < planned - punchWindow ? early : earlyWithin;
  return now < planned + punchWindow ? lateWithin : late;
};

/** Whoever clocked in early for a shift may also leave before it has begun. */
const getShiftForClockOut = (
  shifts: readonly ScheduleShift[],
  now: number,
  clockIn: number,
  punchWindow: number,
): ScheduleShift | undefined =>
  getLatestOverlappingShift(shifts, { start: clockIn - punchWindow, end: now + punchWindow }) ??
  getShiftForClockIn(
    shifts.filter((shift) => spanOf(shift).start > now),
    clockIn,
  );

/**
 * Compares a punch at `now` with the person's shifts, which are sorted by their start. `latestPunch` is the one that a
 * clock-out ends.
 */
export const getFlags = (
  shifts: readonly ScheduleShift[],
  now: number,
  isClockIn: boolean,
  latestPunch: PunchWithBreaks | null | undefined,
  { flagOutsideWindow, punchWindow, maxShiftSeconds }: PunchSettings,
): PunchFlags => {
  const flags = {
    ...defaultFlags,
    overMaxShift: !isClockIn && isOverMaxShift(maxShiftSeconds, now, latestPunch),
  };
  if (!flagOutsideWindow || !punchWindow) return flags;
  const shift = isClockIn
    ? getShiftForClockIn(shifts, now)
    : getShiftForClockOut(shifts, now, latestPunch?.clockInTimestamp ?? now, punchWindow);
  if (!shift) return { ...flags, noShiftFlag: true };
  const { start, end } = spanOf(shift);
  const flag = isClockIn
    ? compare(now, start, punchWindow, [
        "earlyInFlag",
        "earlyInWithinPunchWindow",
        "lateInWithinPunchWindow",
        "lateInFlag",
      ])
    : compare(now, end, punchWindow, [
        "earlyOutFlag",
        "earlyOutWithinPunchWindow",
        "lateOutWithinPunchWindow",
        "lateOutFlag",
      ]);
  return { ...flags, shift, [flag]: true };
};

/** Whether the company refuses a clock-in with these flags. Device admins are never refused: see `isBlockedPunch`. */
export const isClockInRefused = (
  { earlyInFlag, noShiftFlag }: PunchFlags,
  { shouldBlockEarlyPunches }: PunchSettings,
): boolean => Boolean(shouldBlockEarlyPunches) && (earlyInFlag || noShiftFlag);

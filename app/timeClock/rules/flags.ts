import { getLatestOverlappingShift, getShiftForClockIn, spanOf } from "./shifts";
import type { PunchSettings, PunchWithBreaks, ScheduleShift } from "./types";

/** How a punch stands to the schedule and to the longest shift allowed. The server knows some of them by these names. */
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

/** Seconds. A break that still runs doesn't count yet. */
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

/** The same window before and after the start of a shift, and its end, is in time. */
const compare = (
  now: number,
  planned: number,
  punchWindow: number,
  [early, earlyWithin, lateWithin, late]: readonly [Flag, Flag, Flag, Flag],
): Flag => {
  if (now < planned) return now < planned - punchWindow ? early : earlyWithin;
  return now < planned + punchWindow ? lateWithin : late;
};

/**
 * Compares a punch that is made `now` with the person's shifts, which are in the order of their start. `latestPunch` is the
 * one that a clock-out ends.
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
    : getLatestOverlappingShift(shifts, {
        start: (latestPunch?.clockInTimestamp ?? now) - punchWindow,
        end: now + punchWindow,
      });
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

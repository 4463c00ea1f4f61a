import { nowInSeconds, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { t } from "../../core/translator";
import { getLatestShiftActivity, isOnBreak } from "./punchState";
import { getShiftForPunch } from "./shifts";
import type { ClockedPerson, PunchWithBreaks, ScheduleShift, ShiftActivity } from "./types";

interface Minutes {
  /** Such as "1 h 5 m", without a sign. */
  readonly formattedTime: string;
  readonly isNegative: boolean;
}

/** Only full minutes count: 59.9 gives "59 m". */
export const formatMinsToHrsMins = (minutes: number): Minutes => {
  const whole = Math.floor(Math.abs(minutes));
  const hours = Math.floor(whole / 60);
  const rest = t("%{count} m", { count: whole % 60 });
  return {
    formattedTime: hours > 0 ? `${t("%{count} h", { count: hours })} ${rest}` : rest,
    isNegative: minutes < 0,
  };
};

interface BreaksInfo {
  /** The shift has a planned break. */
  readonly hasScheduledBreak: boolean;
  readonly breakMinutesAllowed: number;
  readonly breakTimeUsed: Minutes;
  /** Negative if more was taken than is allowed. */
  readonly breakTimeLeft: Minutes;
  readonly allBreaksForShift: readonly ShiftActivity[];
}

/**
 * A break without an end runs until now if it is the last one. Others without an end were forgotten, and count nothing.
 */
const getBreakMinutesUsed = (breaks: readonly ShiftActivity[], now: number): number =>
  breaks.reduce((total, { startTimestamp, endTimestamp }, index) => {
    const end = endTimestamp ?? (index === breaks.length - 1 ? now : null);
    return startTimestamp && end ? total + (end - startTimestamp) / ONE_MINUTE_IN_SECONDS : total;
  }, 0);

const startOf = ({ startTimestamp }: ShiftActivity): number => startTimestamp ?? 0;

/**
 * The breaks of the whole shift, however often the person has clocked in and out of it. Without a shift, or until its
 * punches are read, those of the latest punch.
 */
export const getBreaksInfo = (
  currentShift: ScheduleShift | null | undefined,
  clockPunchesForShift: readonly PunchWithBreaks[] | null | undefined,
  latestPunch: PunchWithBreaks | null | undefined,
  now = nowInSeconds(),
): BreaksInfo => {
  const planned = currentShift?.scheduleShiftActivities ?? [];
  const breakMinutesAllowed = planned.reduce((total, { minutes }) => total + (minutes ?? 0), 0);
  const allBreaksForShift =
    currentShift && clockPunchesForShift
      ? clockPunchesForShift
          .flatMap(({ shiftActivities }) => shiftActivities ?? [])
          .toSorted((one, other) => startOf(one) - startOf(other))
      : (latestPunch?.shiftActivities ?? []);
  const used = getBreakMinutesUsed(allBreaksForShift, now);
  return {
    hasScheduledBreak: planned.length > 0,
    breakMinutesAllowed,
    breakTimeUsed: formatMinsToHrsMins(used),
    breakTimeLeft: formatMinsToHrsMins(Math.ceil(breakMinutesAllowed - used)),
    allBreaksForShift,
  };
};

/** Minutes. After longer ones people have most likely gone back to work without a look at the clock. */
const LONGEST_BREAK = 90;

/** Whether somebody has most likely forgotten to end their break. The shift in which it began may have a longer one planned. */
export const isBreakForgotten = (
  person: ClockedPerson,
  shifts: readonly ScheduleShift[],
  now: number,
): boolean => {
  const latestPunch = person.latestClockPunch;
  const start = getLatestShiftActivity(latestPunch?.shiftActivities)?.startTimestamp ?? 0;
  const shift = getShiftForPunch({ shifts, latestPunch, now: start });
  const planned = (shift?.scheduleShiftActivities ?? []).map(({ minutes }) => minutes ?? 0);
  const longest = Math.max(LONGEST_BREAK, ...planned) * ONE_MINUTE_IN_SECONDS;
  return isOnBreak(person) && now - start >= longest;
};

/** Null if no break is planned. */
export const describeBreakTimeLeft = ({ hasScheduledBreak, breakTimeLeft }: BreaksInfo) => {
  if (!hasScheduledBreak) return null;
  const { formattedTime, isNegative } = breakTimeLeft;
  return {
    label: isNegative ? t("Over Available Break Time:") : t("Available Break Time:"),
    value: formattedTime,
    isWarning: isNegative,
  };
};

import type { SUCCESS_MODAL_TYPES } from "../../core/constants";
import type { ClockPunch } from "../../people/punch";

/** An action at the clock, named after the message that confirms it: "BREAK_IN" begins a break, "BREAK_OUT" ends it. */
export type ClockAction = keyof typeof SUCCESS_MODAL_TYPES;

// The fields of records that the time clock reads. Times are unix seconds, ids are global ids.

/** A break within a punch. */
export interface ShiftActivity {
  readonly id: string;
  readonly startTimestamp?: number | null;
  /** Missing while the break runs. */
  readonly endTimestamp?: number | null;
}

export interface PunchWithBreaks extends ClockPunch {
  readonly shiftActivities?: readonly ShiftActivity[] | null;
}

export interface ClockedPerson {
  readonly latestClockPunch?: PunchWithBreaks | null;
}

/** A planned break. */
interface ScheduleShiftActivity {
  readonly minutes?: number | null;
}

export interface ScheduleShift {
  readonly id: string;
  readonly startTimestamp?: number | null;
  readonly endTimestamp?: number | null;
  readonly scheduleShiftActivities?: readonly ScheduleShiftActivity[] | null;
}

/** The company's rules for punches. */
export interface PunchSettings {
  /** Seconds before and after the start and the end of a shift in which a punch is in time. */
  readonly punchWindow?: number | null;
  /** Whether punches are compared with the schedule. */
  readonly flagOutsideWindow?: boolean | null;
  /** Without a number, or with 0, there is no limit. */
  readonly maxShiftSeconds?: number | null;
  readonly shouldBlockEarlyPunches?: boolean | null;
  readonly allowUnpaidBreaks?: boolean | null;
  readonly shouldAllowManualPunches?: boolean | null;
}

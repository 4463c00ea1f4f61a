import { ONE_HOUR_IN_SECONDS } from "../../core/time";

export const OVERTIME_TYPE_DAY = 0;
export const OVERTIME_TYPE_WEEK = 1;

/** Hours beyond a threshold, which are paid better. */
export interface OvertimeLevel {
  /** Whether the threshold is for the hours of a day or of a week. */
  readonly type: typeof OVERTIME_TYPE_DAY | typeof OVERTIME_TYPE_WEEK;
  readonly hourThreshold: number;
  readonly payrateMultiplier: number;
}

/** Seconds that the person had worked before a punch. */
export interface TotalsBefore {
  /** On the same business day. */
  readonly dayTotal: number;
  readonly weekTotal: number;
}

/** The seconds of a punch that belong to this level. `remainingDuration` is what higher levels have left of it. */
export const getOvertimeDuration = (
  { type, hourThreshold }: OvertimeLevel,
  remainingDuration: number,
  { dayTotal, weekTotal }: TotalsBefore,
): number => {
  const worked = (type === OVERTIME_TYPE_DAY ? dayTotal : weekTotal) + remainingDuration;
  return Math.max(0, Math.min(remainingDuration, worked - hourThreshold * ONE_HOUR_IN_SECONDS));
};

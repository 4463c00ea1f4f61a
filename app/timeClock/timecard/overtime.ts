import { ONE_HOUR_IN_SECONDS } from "../../core/time";

export const OVERTIME_TYPE_DAY = 0;
export const OVERTIME_TYPE_WEEK = 1;

/** Hours beyond a threshold, which are paid better. */
export interface OvertimeLevel {
  /** Whether the hours of a day or of a week are counted. */
  readonly type: typeof OVERTIME_TYPE_DAY | typeof OVERTIME_TYPE_WEEK;
  readonly hourThreshold: number;
  readonly payrateMultiplier: number;
}

/** Seconds that somebody has worked before a punch. */
export interface TotalsBefore {
  /** On the same business day. */
  readonly dayTotal: number;
  readonly weekTotal: number;
}

/** How much belongs to a level of what higher ones have left of a punch. */
export const getOvertimeDuration = (
  { type, hourThreshold }: OvertimeLevel,
  remainingDuration: number,
  { dayTotal, weekTotal }: TotalsBefore,
): number => {
  const worked = (type === OVERTIME_TYPE_DAY ? dayTotal : weekTotal) + remainingDuration;
  return Math.max(0, Math.min(remainingDuration, worked - hourThreshold * ONE_HOUR_IN_SECONDS));
};

/** Times are unix seconds. */
export interface ClockPunch {
  readonly clockInTimestamp?: number | null;
  readonly clockOutTimestamp?: number | null;
}

export const isPunchClockedIn = (punch: ClockPunch | null | undefined): boolean =>
  punch?.clockInTimestamp != null && punch.clockOutTimestamp == null;

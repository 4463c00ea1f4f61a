/** Times are unix seconds; 0 is none, like null. */
export interface ClockPunch {
  readonly clockInTimestamp?: number | null;
  readonly clockOutTimestamp?: number | null;
}

export const isPunchClockedIn = (punch: ClockPunch | null | undefined): boolean =>
  Boolean(punch?.clockInTimestamp && !punch.clockOutTimestamp);

/*
 * Derives from a person's latest punch whether they are clocked in and whether they are on a
 * break. Only the activity that started last can be the running break, so an older one that was
 * never ended doesn't count.
 */
import { isPunchClockedIn } from "../../people/punch";
import type { ClockedPerson, ShiftActivity } from "./types";

export const isClockedIn = ({ latestClockPunch }: ClockedPerson): boolean =>
  isPunchClockedIn(latestClockPunch);

/**
 * Without a start an activity ranks as the latest of all.
 */
const startOf = ({ startTimestamp }: ShiftActivity): number => startTimestamp ?? Number.POSITIVE_INFINITY;

/** If several began at the same time, the last one in the list. */
export const getLatestShiftActivity = <Activity extends ShiftActivity>(
  activities: readonly Activity[] | null | undefined,
): Activity | null =>
  activities?.reduce<Activity | null>(
    (latest, activity) => (latest && startOf(activity) < startOf(latest) ? latest : activity),
    null,
  ) ?? null;

/** The break that has begun and not ended. */
export const getRunningBreak = <Activity extends ShiftActivity>(
  punch: { readonly shiftActivities?: readonly Activity[] | null } | null | undefined,
): Activity | null => {
  const latest = getLatestShiftActivity(punch?.shiftActivities);
  // An activity without a start can be the latest, but is no running break.
  return latest?.startTimestamp && !latest.endTimestamp ? latest : null;
};

export const isOnBreak = (person: ClockedPerson): boolean =>
  isClockedIn(person) && getRunningBreak(person.latestClockPunch) !== null;

import type { ScheduleAvailabilityException, ScheduleAvailabilityGroup } from "./records";

/**
 * All that a week says, for the server to compare with what it says by now. Its end is left out, since that follows from
 * other weeks.
 */
export const getSeenWeek = ({
  status,
  startTimestamp,
  scheduleAvailabilities,
}: ScheduleAvailabilityGroup): readonly unknown[] => [
  startTimestamp,
  status,
  (scheduleAvailabilities ?? []).map(({ type, reason, locations, repetition }) => [
    type,
    reason ?? null,
    (locations ?? []).map(({ id }) => id).toSorted(),
    repetition?.daysOfTheWeek,
    repetition?.repetitionTimes?.map((time) => [time.startTime, time.timeToEnd, time.timeToEndScale]),
  ]),
];

export const getSeenException = (exception: ScheduleAvailabilityException): readonly unknown[] => [
  exception.endTimestamp,
  exception.intervalAmount,
  ...getSeenWeek(exception),
];

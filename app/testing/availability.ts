import { MORNING } from "./clock";

/** In unix seconds, counted from the day of the tests. */
export const dayFromToday = (days: number): number => {
  const day = new Date(MORNING);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() + days).getTime() / 1000;
};

interface Hours {
  /** As the server names it. */
  readonly day: string;
  /** As "9:00". */
  readonly from: string;
  readonly hours: number;
  readonly type?: "AVAILABLE" | "PREFERRED" | "UNAVAILABLE";
  readonly reason?: string;
}

/** A week or an exception of somebody's availability, as the server gives it. */
export const availabilityRecord = (
  id: string,
  status: string,
  startDay: number,
  hours: readonly Hours[],
  rest: object = {},
) => ({
  id,
  status,
  startTimestamp: dayFromToday(startDay),
  scheduleAvailabilities: hours.map(({ day, from, type = "AVAILABLE", reason, ...length }, index) => ({
    id: `${id} hours ${index}`,
    type,
    reason,
    repetition: {
      daysOfTheWeek: [day],
      repetitionTimes: [
        { id: `${id} time ${index}`, startTime: from, timeToEnd: length.hours, timeToEndScale: "HOURS" },
      ],
    },
  })),
  ...rest,
});

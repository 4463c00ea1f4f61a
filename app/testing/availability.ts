import { MORNING } from "./clock";

/** Unix seconds of a day, counted from the day on which the tests take place. */
export const dayFromToday = (days: number): number => {
  const day = new Date(MORNING);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() + days).getTime() / 1000;
};

interface Hours {
  /** The day's name on the server. */
  readonly day: string;
  /** Such as "9:00". */
  readonly from: string;
  readonly hours: number;
  readonly type?: "AVAILABLE" | "PREFERRED" | "UNAVAILABLE";
  readonly reason?: string;
  readonly locations?: readonly { readonly id: string; readonly name: string }[];
}

/** Somebody's week, or an exception to it, in the form of the server. */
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
  scheduleAvailabilities: hours.map(
    ({ day, from, type = "AVAILABLE", reason, locations, ...length }, index) => ({
      id: `${id} hours ${index}`,
      type,
      reason,
      locations,
      repetition: {
        daysOfTheWeek: [day],
        repetitionTimes: [
          { id: `${id} time ${index}`, startTime: from, timeToEnd: length.hours, timeToEndScale: "HOURS" },
        ],
      },
    }),
  ),
  ...rest,
});

import type { DateTime } from "../../core/time";

/** By minutes that pass, so that no step is lost in an hour that is missing or comes twice. The day stays. */
export const shiftTime = (date: DateTime, minutes: number): DateTime => {
  const time = date.startOf("minute").add(minutes, "minute");
  return time.isSame(date, "day") ? time : time.subtract(Math.sign(minutes), "day");
};

/** The same time of day on another day, or an hour later where the clocks skip it there. */
export const moveToDay = (time: DateTime, day: DateTime): DateTime =>
  time.isSame(day, "day")
    ? time
    : day.startOf("day").hour(time.hour()).minute(time.minute()).second(time.second());

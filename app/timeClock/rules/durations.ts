import { ONE_HOUR_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { formatInTwoDigitString } from "../../core/time/durations";

// Seconds in, texts out. The nearest whole minute counts.

const toMinutes = (seconds: number): number => Math.round(seconds / ONE_MINUTE_IN_SECONDS);

/** As a timecard has it: "07:05", "125:30", and "-" for nothing. */
export const displayHoursInHoursAndMinutesFormat = (seconds: number): string => {
  if (seconds <= 0) return "-";
  const minutes = toMinutes(seconds);
  return [Math.floor(minutes / 60), minutes % 60].map(formatInTwoDigitString).join(":");
};

/** An hour less a second is 60 minutes, not yet an hour. */
const format = (seconds: number, hour: string, minute: string): string => {
  const minutes = toMinutes(seconds);
  if (seconds < ONE_HOUR_IN_SECONDS) return `${minutes} ${minute}`;
  const hours = `${Math.floor(minutes / 60)} ${hour}`;
  return minutes % 60 === 0 ? hours : `${hours} ${minutes % 60} ${minute}`;
};

/** "1 hr 30 min" */
export const getFormattedDurationHoursMinutes = (seconds: number): string => format(seconds, "hr", "min");

/** "1 h 30 m" */
export const getFormattedDurationHrsMinsShort = (seconds: number): string => format(seconds, "h", "m");

/** "90 minutes" */
export const getFormattedDurationMinutes = (seconds: number): string => `${toMinutes(seconds)} minutes`;

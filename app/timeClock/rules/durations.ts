import { ONE_HOUR_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { formatInTwoDigitString } from "../../core/time/durations";
import { t } from "../../core/translator";

// Texts for a number of seconds, rounded to the nearest minute.

const toMinutes = (seconds: number): number => Math.round(seconds / ONE_MINUTE_IN_SECONDS);

/** A duration for the timecard: "07:05", "125:30", or "-" for nothing. */
export const displayHoursInHoursAndMinutesFormat = (seconds: number): string => {
  if (seconds <= 0) return "-";
  const minutes = toMinutes(seconds);
  return [Math.floor(minutes / 60), minutes % 60].map(formatInTwoDigitString).join(":");
};

interface Units {
  readonly writeHours: (count: number) => string;
  readonly writeMinutes: (count: number) => string;
}

/** Writes hours from a full hour on. One second less is "60 minutes". */
const format = (seconds: number, { writeHours, writeMinutes }: Units): string => {
  const minutes = toMinutes(seconds);
  if (seconds < ONE_HOUR_IN_SECONDS) return writeMinutes(minutes);
  const hours = writeHours(Math.floor(minutes / 60));
  return minutes % 60 === 0 ? hours : `${hours} ${writeMinutes(minutes % 60)}`;
};

/** Such as "1 hr 30 min". */
export const getFormattedDurationHoursMinutes = (seconds: number): string =>
  format(seconds, {
    writeHours: (count) => t("%{count} hr", { count }),
    writeMinutes: (count) => t("%{count} min", { count }),
  });

/** Such as "1 h 30 m". */
export const getFormattedDurationHrsMinsShort = (seconds: number): string =>
  format(seconds, {
    writeHours: (count) => t("%{count} h", { count }),
    writeMinutes: (count) => t("%{count} m", { count }),
  });

/** Such as "90 minutes". */
export const getFormattedDurationMinutes = (seconds: number): string =>
  t("%{count} minutes", { count: toMinutes(seconds) });

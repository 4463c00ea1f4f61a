import { ONE_DAY_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import type { TimeRange } from "./records";
import { formatHourAndMinute } from "./texts";
import {
  hourMinToDaySpecificTimestamp,
  setUpAllDayTimeRange,
  timeRangeToTimestampRange,
  timestampToHourMin,
} from "./timeRanges";

const STEP = 15 * ONE_MINUTE_IN_SECONDS;

/**
 * Offers the times of a business day: every quarter of an hour, and the last minute, with which a range ends that lasts
 * all day. Times of the present range are offered too, since it may have been made elsewhere.
 */
export const generateTimeLabelsAndValues = (
  dayStartHour: number,
  range: TimeRange = setUpAllDayTimeRange(dayStartHour),
): { readonly labels: readonly string[]; readonly values: readonly number[] } => {
  const start = hourMinToDaySpecificTimestamp({ dayStartHour, hour: dayStartHour, minute: 0 });
  const quarters = Array.from({ length: ONE_DAY_IN_SECONDS / STEP }, (_, at) => start + at * STEP);
  const lastMinute = start + ONE_DAY_IN_SECONDS - ONE_MINUTE_IN_SECONDS;
  const all = new Set([...quarters, lastMinute, ...timeRangeToTimestampRange(range, dayStartHour)]);
  const values = [...all].toSorted((one, other) => one - other);
  const labels = values.map((value) => {
    const { hour, minute } = timestampToHourMin(value);
    return formatHourAndMinute(hour, minute);
  });
  return { labels, values };
};

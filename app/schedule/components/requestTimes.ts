/*
 * Turns a timestamp in seconds into a text seen from the present moment. The texts with a time of
 * day name today and yesterday by the calendar and fall back to a date for other days. Beside a
 * reason, only the elapsed time counts, in the largest unit that fits.
 */
import { fromSeconds, now } from "../../core/time";
import { t } from "../../core/translator";
import { isTimestampToday, formatTimestamp, SCHEDULE_FORMATS } from "../model/dates";

// Texts that tell when a request was made or decided.

const isYesterday = (timestamp: number): boolean =>
  fromSeconds(timestamp).isSame(now().subtract(1, "day"), "day");

/** A time such as "9:05 AM today". */
export const formatPersonDetailsCardTimestamp = (timestamp: number): string => {
  const date = formatTimestamp(timestamp, SCHEDULE_FORMATS.TIME);
  if (isTimestampToday(timestamp)) return t("%{date} today", { date });
  if (isYesterday(timestamp)) return t("%{date} yesterday", { date });
  return formatTimestamp(timestamp, SCHEDULE_FORMATS.TIME_AND_DAY);
};

/** As short as can be, since it stands beside a reason: "10 days". */
const formatTimeBesideReason = (timestamp: number): string => {
  // Each unit measures the whole span, not a remainder: from February 4, 2025 to March 11, 2026 it
  // is 13 months and also 1 year.
  const [days, months, years] = (["day", "month", "year"] as const).map((unit) =>
    now().diff(fromSeconds(timestamp), unit),
  ) as [number, number, number];
  // The checks go from the smallest unit up, and each relies on those before it. A time slightly
  // ahead of the clock gives no whole day and ends here too.
  if (days < 1) return t("today");
  if (months < 1) return t({ one: "1 day", other: "%{count} days" }, { count: days });
  if (months === 1) return t("a month ago");
  // Only 2 to 11 months get this far.
  if (years < 1) return t({ one: "%{count} month", other: "%{count} months" }, { count: months });
  if (years === 1) return t("a year ago");
  return t({ one: "%{count} year", other: "%{count} years" }, { count: years });
};

export const formatTimeOfDecision = (timestamp: number, withReason: boolean): string => {
  if (withReason) return formatTimeBesideReason(timestamp);
  const time = formatTimestamp(timestamp, SCHEDULE_FORMATS.TIME);
  if (isTimestampToday(timestamp)) return t("Today at %{time}", { time });
  if (isYesterday(timestamp)) return t("Yesterday at %{time}", { time });
  return formatTimestamp(timestamp, SCHEDULE_FORMATS.DAY_OF_YEAR);
};

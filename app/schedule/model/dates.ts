import { type DateTime, fromSeconds, inTextLanguage, now } from "../../core/time";
import { startOfWeek, type WeekdayNumber } from "../../core/time/calendar";
import { t } from "../../core/translator";
import { LAST_MINUTE, NUM_DAYS_IN_WEEK } from "../constants";

// Times are unix seconds, read in this device's time zone.

/** Every way in which the schedule writes a date or a time. The order stays American in every language. */
export const SCHEDULE_FORMATS = {
  /** "Wed, Mar 11" */
  DAY: "ddd, MMM D",
  /** "Mar 11" */
  SHORT_DAY: "MMM D",
  /** "Mar 11, 2026" */
  DAY_OF_YEAR: "MMM D, YYYY",
  /** "Wed, Mar 11, 2026" */
  WEEKDAY_OF_YEAR: "ddd, MMM D, YYYY",
  /** "Wednesday, Mar 11, 2026" */
  LONG_DAY: "dddd, MMM D, YYYY",
  /** "March 11th" */
  SPOKEN_DAY: "MMMM Do",
  /** "March 2026" */
  MONTH: "MMMM YYYY",
  /** "Wed" */
  WEEKDAY: "ddd",
  /** "9:30 AM" */
  TIME: "h:mm A",
  /** "9 AM" */
  HOUR: "h A",
  /** "9:30 AM Mar 11" */
  TIME_AND_DAY: "h:mm A MMM D",
} as const;
type ScheduleFormat = (typeof SCHEDULE_FORMATS)[keyof typeof SCHEDULE_FORMATS];

export const formatTimestamp = (timestamp: number, format: ScheduleFormat): string =>
  inTextLanguage(fromSeconds(timestamp)).format(format);

/** "9:00 AM – 5:00 PM" */
export const formatTimeRange = (start: number, end: number): string =>
  [start, end].map((time) => formatTimestamp(time, SCHEDULE_FORMATS.TIME)).join(" – ");

/** The end of a shift, marked where it is only an estimate. */
export const getFormattedEndTime = (
  endTimestamp: number,
  endTimeEstimated: boolean,
  endTimeHidden: boolean,
): string => {
  if (endTimeHidden) return t("TBD");
  const time = formatTimestamp(endTimestamp, SCHEDULE_FORMATS.TIME);
  return endTimeEstimated ? t("%{time} (est.)", { time }) : time;
};

/** "Wed, Mar 11 at 9:30 AM" */
export const timestampToCompactTitle = (timestamp: number): string =>
  t("%{date} at %{time}", {
    date: formatTimestamp(timestamp, SCHEDULE_FORMATS.DAY),
    time: formatTimestamp(timestamp, SCHEDULE_FORMATS.TIME),
  });

/** The midnight at which the day of that time begins. */
export const getDayTimestamp = (timestamp: number): number => fromSeconds(timestamp).startOf("day").unix();

/** The present time for queries. It stays the same for a minute, and so does the query. */
export const getStartOfMinuteTimestamp = (): number => now().startOf("minute").unix();

export const getStartOfDayTimestamp = (): number => now().startOf("day").unix();

export const getStartOfWeekTimestamp = (weekStartsOn: WeekdayNumber): number =>
  startOfWeek(now(), weekStartsOn).unix();

/** A day may have 23 or 25 hours. */
export const getNextDayTimestamp = (day: number): number =>
  fromSeconds(day).add(1, "day").startOf("day").unix();

export const areTimestampsOnSameDay = (start: number, end: number): boolean =>
  fromSeconds(start).isSame(fromSeconds(end), "day");

export const isTimestampToday = (timestamp: number): boolean => fromSeconds(timestamp).isSame(now(), "day");

/** Whether a span is made of whole days. It may end in the last minute of a day or at the midnight after it. */
export const areTimestampsAllDay = (start: number, end: number): boolean => {
  const [first, last] = [fromSeconds(start), fromSeconds(end)];
  const isMidnight = (time: DateTime) => time.isSame(time.startOf("day"));
  const isLastMinute = last.hour() === 23 && last.minute() === LAST_MINUTE;
  return start < end && isMidnight(first) && (isLastMinute || isMidnight(last));
};

/** With `relative`, today and tomorrow are named so. */
export const timestampToShortDate = (timestamp: number, relative = false): string => {
  if (relative && isTimestampToday(timestamp)) return t("Today");
  if (relative && fromSeconds(timestamp).isSame(now().add(1, "day"), "day")) return t("Tomorrow");
  return formatTimestamp(timestamp, SCHEDULE_FORMATS.DAY);
};

/** Weeks from this one on. Counted by the calendar, since a week in which the clocks change is longer or shorter. */
const countWeeksAhead = (firstDay: DateTime, weekStartsOn: WeekdayNumber): number =>
  Math.round(firstDay.diff(startOfWeek(now(), weekStartsOn), "day", true) / NUM_DAYS_IN_WEEK);

/** Names the week of that time: "This Week", or "Mar 22 – Mar 28". */
export const getWeekWindow = (timestamp: number, weekStartsOn: WeekdayNumber): string => {
  const firstDay = startOfWeek(fromSeconds(timestamp), weekStartsOn);
  const weeksAhead = countWeeksAhead(firstDay, weekStartsOn);
  if (weeksAhead === 0) return t("This Week");
  if (weeksAhead === 1) return t("Next Week");
  if (weeksAhead === -1) return t("Last Week");
  return [firstDay, firstDay.add(NUM_DAYS_IN_WEEK - 1, "day")]
    .map((day) => formatTimestamp(day.unix(), SCHEDULE_FORMATS.SHORT_DAY))
    .join(" – ");
};

/*
 * Turns weekdays, clock times, ranges and whole days of availability into translated text.
 * Weekdays and times are set on one fixed Sunday and then formatted in the language of the texts,
 * so the date itself never shows. Texts for ranges and days first ask the checks for time ranges,
 * which need the hour at which the business day starts.
 */
import { inTextLanguage, onDay } from "../../core/time";
import { WeekdayNumber } from "../../core/time/calendar";
import { t } from "../../core/translator";
import { ScheduleAvailabilityType } from "../enums";
import { SCHEDULE_FORMATS } from "../model/dates";
import type { TimeRange } from "./records";
import { checkIfTimeRangeIsAllDay, isAvailableAllDay, isDayAvailable } from "./timeRanges";

/** A Sunday in a zone that never changes its clocks. */
const SOME_SUNDAY = "2000-01-02";

/**
 * Counts from the fixed Sunday, so 0 stays on it and 3 gives the Wednesday after.
 */
export const formatWeekdayAbbreviation = (weekdayNumber: WeekdayNumber): string =>
  inTextLanguage(onDay(SOME_SUNDAY).day(weekdayNumber)).format(SCHEDULE_FORMATS.WEEKDAY);

export const formatHourAndMinute = (hour: number, minute: number): string =>
  inTextLanguage(onDay(SOME_SUNDAY).hour(hour).minute(minute)).format(SCHEDULE_FORMATS.TIME);

/** An hour such as "4 AM". */
export const formatHour = (hour: number): string =>
  inTextLanguage(onDay(SOME_SUNDAY).hour(hour)).format(SCHEDULE_FORMATS.HOUR);

export const stringifyTimeRange = (range: TimeRange, dayStartHour: number): string => {
  // Comes before the hours are looked at, since a day off may carry the hours of a whole day or
  // those of the marker, and neither should be shown.
  if (range.type === ScheduleAvailabilityType.Unavailable) return t("Not available");
  // With a day from 4 on, 4:00 to 3:59 is all day, but 0:00 to 23:59 is written out as hours.
  if (checkIfTimeRangeIsAllDay(range, dayStartHour)) return t("All day");
  const { startHour, startMinute, endHour, endMinute } = range;
  return [formatHourAndMinute(startHour, startMinute), formatHourAndMinute(endHour, endMinute)].join(" – ");
};

export const getAvailabilityBottomHeaderText = (
  timeRangesOnDay: readonly TimeRange[],
  dayStartHour: number,
): string => {
  // An empty list counts as not available, and so does a list with a single unavailable range
  // among others.
  if (!isDayAvailable(timeRangesOnDay)) return t("Not available");
  // The type plays no part beyond that, so a preferred range over the whole day also reads as
  // available all day.
  return isAvailableAllDay(timeRangesOnDay, dayStartHour) ? t("Available all day") : t("Available");
};

export const weekdayNumberToPluralString = (weekdayNumber: number): string => {
  switch (weekdayNumber) {
    case WeekdayNumber.Monday:
      return t("Mondays");
    case WeekdayNumber.Tuesday:
      return t("Tuesdays");
    case WeekdayNumber.Wednesday:
      return t("Wednesdays");
    case WeekdayNumber.Thursday:
      return t("Thursdays");
    case WeekdayNumber.Friday:
      return t("Fridays");
    case WeekdayNumber.Saturday:
      return t("Saturdays");
    // Takes Sunday and also numbers that are no weekday, so there is a text for every input.
    default:
      return t("Sundays");
  }
};

/** Follows the word "Every". */
export const exceptionWeekFrequencyToString = (weeks: number): string =>
  weeks === 2 ? t("other week") : t({ one: "%{count} week", other: "%{count} weeks" }, { count: weeks });

/** Usual reasons why somebody can't work, to tap in place of typing. */
export const getUnavailableQuickReasonOptions = (): readonly string[] => [
  t("School"),
  t("Extracurricular"),
  t("Other job"),
];

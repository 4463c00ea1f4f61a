import type { State } from "../../core/store/state";
import { now } from "../../core/time";
import { WeekdayNumber } from "../../core/time/calendar";
import { t } from "../../core/translator";
import { selectSettings } from "../../state/settings/companySettings";
import { NO_TIME_OFF_NOTICE_REQUIRED, NUM_DAYS_IN_WEEK } from "../constants";
import { getStartOfDayTimestamp } from "./dates";

// The company's settings for its schedule. Each of them may be missing.

/** Sunday until the settings are loaded. */
export const getStoreWeekStartsOn = (state: State): WeekdayNumber =>
  (selectSettings(state).weekStartsOn ?? WeekdayNumber.Sunday) as WeekdayNumber;

/** The hour at which a day of the schedule starts. */
export const getDayStartHour = (setting: number | null | undefined): number => setting ?? 0;

interface Hours {
  readonly projectedHours: number | null | undefined;
  readonly maxWeeklyHours: number | null | undefined;
}

export const isOverWeeklyLimitHours = ({ projectedHours, maxWeeklyHours }: Hours): boolean =>
  !!maxWeeklyHours && (projectedHours ?? 0) > maxWeeklyHours;

/**
 * The first day on which a change of availability can start: the first day of a week after the days of notice, or today
 * where no notice is needed.
 */
export const getMinStartTimestamp = (
  daysBeforeTimeOff: number | null | undefined,
  ignoreNotice: boolean,
  weekStartsOn: WeekdayNumber,
): number => {
  if (ignoreNotice || daysBeforeTimeOff == null || daysBeforeTimeOff === NO_TIME_OFF_NOTICE_REQUIRED) {
    return getStartOfDayTimestamp();
  }
  const noticed = now()
    .add(daysBeforeTimeOff + 1, "day")
    .startOf("day");
  const daysToWeek = (weekStartsOn - noticed.day() + NUM_DAYS_IN_WEEK) % NUM_DAYS_IN_WEEK;
  return noticed.add(daysToWeek, "day").startOf("day").unix();
};

/** Why a pressed day of the calendar can't be chosen. */
export const getInvalidSnackbarMessageForDateRangePicker = (
  isInvalidDate: boolean | undefined,
  isOutOfRange: boolean,
): string => {
  if (isOutOfRange) return t("This day is outside of the days that can be chosen.");
  return isInvalidDate ? t("This day can't be chosen.") : "";
};

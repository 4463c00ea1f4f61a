import { fromSeconds, nowInSeconds, ONE_DAY_IN_SECONDS, onLocalDay } from "../../../core/time";
import { getAbbreviatedWeekDayByCaseText } from "../../../core/time/calendar";
import { type DailyWindow, findPeriodOfDay, type Period } from "../../../core/time/dailyWindow";
import { formatDayAndTime } from "../../../core/time/dayAndTime";
import { t } from "../../../core/translator";
import { getReadingTypeText } from "../../readingTexts";

type Missing = null | undefined;

/** Alerts are off once. Times are unix seconds. */
interface TemporarySchedule {
  readonly type: "temporary";
  readonly id: string;
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  readonly readingTypes: readonly string[];
  readonly reason?: string | Missing;
}

/** Alerts are off at the same hours of certain days. */
interface RepeatingSchedule extends DailyWindow {
  readonly type: "repeating";
  readonly id: string;
}

export type AlertSchedule = TemporarySchedule | RepeatingSchedule;

const TIME = "h:mm A";

const isEveryDay = (days: readonly string[]): boolean => days.length === 0 || days.length === 7;

/** The period in which alerts are off now, or null while they are on. `zone` is the location's time zone. */
export const getCurrentPeriod = (schedule: AlertSchedule, zone: string | null): Period | null => {
  const now = nowInSeconds();
  if (schedule.type === "repeating") return findPeriodOfDay(schedule, now, zone);
  const { startTimestamp: start, endTimestamp: end } = schedule;
  return start <= now && now <= end ? { start, end } : null;
};

export const formatDateAndTime = (time: number): string => formatDayAndTime(fromSeconds(time), "MMM D");

const formatTimeOfDay = (time: string): string => onLocalDay(`2000-01-01T${time}`).format(TIME);

export const getDaysText = (days: readonly string[]): string =>
  isEveryDay(days)
    ? t("Every day")
    : t("Every %{days}", { days: days.map(getAbbreviatedWeekDayByCaseText).join(", ") });

/** When alerts are off, in one line. */
export const getScheduleText = (schedule: AlertSchedule): string => {
  if (schedule.type === "temporary")
    return `${formatDateAndTime(schedule.startTimestamp)} - ${formatDateAndTime(schedule.endTimestamp)}`;
  const { daysOfTheWeek, startTime, endTime } = schedule;
  return `${getDaysText(daysOfTheWeek)}, ${formatTimeOfDay(startTime)} – ${formatTimeOfDay(endTime)}`;
};

/** The kinds of alerts that are off. */
export const getAlertTypesText = (schedule: AlertSchedule): string => {
  const types = schedule.type === "temporary" ? schedule.readingTypes : ["TEMPERATURE", "HUMIDITY"];
  const texts = getReadingTypeText();
  return types.map((type) => texts[type] ?? type).join(", ");
};

export const getScheduleTypeText = ({ type }: AlertSchedule): string =>
  type === "temporary" ? t("Temporary") : t("Repeating");

/** The period as text. It has its dates only if it lasts for a day or longer. */
export const formatTimeRange = ({ start, end }: Period): string => {
  const format = (time: number) =>
    end - start < ONE_DAY_IN_SECONDS ? fromSeconds(time).format(TIME) : formatDateAndTime(time);
  return t("%{start} to %{end}", { start: format(start), end: format(end) });
};

/** How much of the period has passed, from 0 to 1. */
export const getProgress = ({ start, end }: Period): number => {
  const now = nowInSeconds();
  if (now >= end) return 1;
  return Math.max(0, (now - start) / (end - start));
};

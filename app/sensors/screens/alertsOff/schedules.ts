import {
  type DateTime,
  fromSeconds,
  inZone,
  nowInSeconds,
  ONE_DAY_IN_SECONDS,
  onDay,
  onDayInZone,
  onLocalDay,
} from "../../../core/time";
import { DAYS_OF_THE_WEEK, getAbbreviatedWeekDayByCaseText } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { getReadingTypeText } from "../../readingTexts";

type Missing = null | undefined;

/** Alerts are off once, from one time to another. Unix seconds. */
interface TemporarySchedule {
  readonly type: "temporary";
  readonly id: string;
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  readonly readingTypes: readonly string[];
  readonly reason?: string | Missing;
}

/** Alerts are off again and again, between two times of day as the location's clocks show them: "22:00:00". */
interface RepeatingSchedule {
  readonly type: "repeating";
  readonly id: string;
  readonly startTime: string;
  /** Earlier than the start, it is that of the next day. */
  readonly endTime: string;
  /** Those on which it begins. None means every day. */
  readonly daysOfTheWeek: readonly string[];
}

export type AlertSchedule = TemporarySchedule | RepeatingSchedule;

/** Unix seconds. */
export interface Period {
  readonly start: number;
  readonly end: number;
}

const DAY = "YYYY-MM-DD";
const TIME = "h:mm A";

const isEveryDay = (days: readonly string[]): boolean => days.length === 0 || days.length === 7;

/** The window that holds now. It may have begun yesterday. */
const getCurrentWindow = (
  { startTime, endTime, daysOfTheWeek }: RepeatingSchedule,
  zone: string | null,
): Period | null => {
  const now = nowInSeconds();
  const today = onDay(inZone(now, zone).format(DAY));
  const at = (day: DateTime, time: string) => onDayInZone(`${day.format(DAY)}T${time}`, zone).unix();
  const windows = [today, today.subtract(1, "day")]
    .filter((day) => isEveryDay(daysOfTheWeek) || daysOfTheWeek.includes(DAYS_OF_THE_WEEK[day.day()] ?? ""))
    .map((day) => ({
      start: at(day, startTime),
      end: at(endTime < startTime ? day.add(1, "day") : day, endTime),
    }));
  return windows.find(({ start, end }) => start <= now && now <= end) ?? null;
};

/** While alerts are off now: since when and until when. `zone` is that of the location. */
export const getCurrentPeriod = (schedule: AlertSchedule, zone: string | null): Period | null => {
  if (schedule.type === "repeating") return getCurrentWindow(schedule, zone);
  const { startTimestamp: start, endTimestamp: end } = schedule;
  const now = nowInSeconds();
  return start <= now && now <= end ? { start, end } : null;
};

export const formatDateAndTime = (time: number): string => fromSeconds(time).format("MMM D [at] h:mm A");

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

/** Which alerts are off. */
export const getAlertTypesText = (schedule: AlertSchedule): string => {
  const types = schedule.type === "temporary" ? schedule.readingTypes : ["TEMPERATURE", "HUMIDITY"];
  const texts = getReadingTypeText();
  return types.map((type) => texts[type] ?? type).join(", ");
};

export const getScheduleTypeText = ({ type }: AlertSchedule): string =>
  type === "temporary" ? t("Temporary") : t("Repeating");

/** With its days where it lasts longer than the hours tell. */
export const formatTimeRange = ({ start, end }: Period): string => {
  const format = (time: number) =>
    end - start < ONE_DAY_IN_SECONDS ? fromSeconds(time).format(TIME) : formatDateAndTime(time);
  return t("%{start} to %{end}", { start: format(start), end: format(end) });
};

/** How much of it has passed, from 0 to 1. */
export const getProgress = ({ start, end }: Period): number => {
  const now = nowInSeconds();
  if (now >= end) return 1;
  return Math.max(0, (now - start) / (end - start));
};

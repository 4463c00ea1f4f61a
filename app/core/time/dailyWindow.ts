import { type DateTime, inZone, onDay, onDayInZone } from ".";
import { DAYS_OF_THE_WEEK } from "./calendar";

/** Comes again and again, between two times of day as the location's clocks show them: "22:00:00". */
export interface DailyWindow {
  readonly startTime: string;
  /** Earlier than the start, it is that of the next day. */
  readonly endTime: string;
  /** Those on which it begins. None means every day. */
  readonly daysOfTheWeek: readonly string[];
}

/** Unix seconds. */
export interface Period {
  readonly start: number;
  readonly end: number;
}

const DAY = "YYYY-MM-DD";

/** The period of the window that holds the time. It may have begun the day before. */
export function findPeriodOfDay(window: DailyWindow, time: number, zone: string | null): Period | null {
  const { startTime, endTime, daysOfTheWeek } = window;
  const today = onDay(inZone(time, zone).format(DAY));
  const at = (day: DateTime, clock: string) => onDayInZone(`${day.format(DAY)}T${clock}`, zone).unix();
  const periods = [today, today.subtract(1, "day")]
    .filter((day) => daysOfTheWeek.length === 0 || daysOfTheWeek.includes(DAYS_OF_THE_WEEK[day.day()] ?? ""))
    .map((day) => ({
      start: at(day, startTime),
      end: at(endTime < startTime ? day.add(1, "day") : day, endTime),
    }));
  return periods.find(({ start, end }) => start <= time && time <= end) ?? null;
}

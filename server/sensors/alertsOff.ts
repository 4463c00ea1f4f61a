import { inZone, onDay, onDayInZone } from "../../app/core/time";
import { DAYS_OF_THE_WEEK } from "../../app/core/time/calendar";
import { enums } from "../../app/graphql/types/enums";
import type { AlertBlackout, AlertPause } from "../data/sensors";

const { TEMPERATURE, TEMPERATURE_SIMULATED, HUMIDITY } = enums.SensorReadingTypeEnum;

const DAY = "YYYY-MM-DD";

type Window = Pick<AlertBlackout, "startTime" | "endTime" | "daysOfTheWeek">;

/** Until when the alerts are off. One that runs past midnight belongs to the day on which it began. */
export function endOfBlackout(window: Window, time: number, zone: string): number | null {
  const today = onDay(inZone(time, zone).format(DAY));
  const at = (day: typeof today, clock: string) => onDayInZone(`${day.format(DAY)} ${clock}`, zone).unix();
  for (const day of [today, today.subtract(1, "day")]) {
    const start = at(day, window.startTime);
    const end = at(window.endTime < window.startTime ? day.add(1, "day") : day, window.endTime);
    const weekday = DAYS_OF_THE_WEEK[day.day()]!;
    const isItsDay = window.daysOfTheWeek.length === 0 || window.daysOfTheWeek.includes(weekday);
    if (isItsDay && start <= time && time <= end) return end;
  }
  return null;
}

export const isOver = ({ end }: Pick<AlertPause, "end">, time: number): boolean => end < time;

interface OfSensor {
  readonly sensorId: string;
  readonly time: number;
  readonly zone: string;
}

interface Schedules {
  readonly pauses: readonly AlertPause[];
  readonly blackouts: readonly AlertBlackout[];
}

/** When alerts on such readings come again, or null when they are on. Without a type, when any of them are off. */
export function offUntil(
  { pauses, blackouts }: Schedules,
  { sensorId, time, zone }: OfSensor,
  readingType?: number,
): number | null {
  const watched = readingType === TEMPERATURE_SIMULATED ? TEMPERATURE : readingType;
  const ends = [
    ...pauses
      .filter((pause) => pause.sensorId === sensorId && pause.start <= time && !isOver(pause, time))
      .filter(({ readingTypes }) => watched === undefined || readingTypes.some((type) => type === watched))
      .map(({ end }) => end),
    ...blackouts
      .filter((blackout) => blackout.sensorId === sensorId && blackout.isActive)
      .filter(() => watched === undefined || watched === TEMPERATURE || watched === HUMIDITY)
      .flatMap((blackout) => endOfBlackout(blackout, time, zone) ?? []),
  ];
  return ends.length > 0 ? Math.max(...ends) : null;
}

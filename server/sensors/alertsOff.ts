import { findPeriodOfDay } from "../../app/core/time/dailyWindow";
import { enums } from "../../app/graphql/types/enums";
import type { AlertBlackout, AlertPause } from "../data/sensors";

const { TEMPERATURE, TEMPERATURE_SIMULATED, HUMIDITY } = enums.SensorReadingTypeEnum;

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

/**
 * When a sensor's alerts of this type come again, or null while they are on. Without a type, the time counts for which
 * any of them are off.
 */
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
      .flatMap((blackout) => findPeriodOfDay(blackout, time, zone)?.end ?? []),
  ];
  return ends.length > 0 ? Math.max(...ends) : null;
}

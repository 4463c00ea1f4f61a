import { findPeriodOfDay } from "../../app/core/time/dailyWindow";
import { enums } from "../../app/graphql/types/enums";
import type { AlertBlackout, AlertPause } from "../data/sensors";

const { TEMPERATURE, TEMPERATURE_SIMULATED, HUMIDITY } = enums.SensorReadingTypeEnum;

/** What a sensor measures. Its connection can be paused too, which leaves the alerts of these on. */
const MEASURED: readonly number[] = [TEMPERATURE, HUMIDITY];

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
 * any alerts of what it measures are off.
 */
export function offUntil(
  { pauses, blackouts }: Schedules,
  { sensorId, time, zone }: OfSensor,
  readingType?: number,
): number | null {
  const ofType = readingType === TEMPERATURE_SIMULATED ? TEMPERATURE : readingType;
  const watched = ofType === undefined ? MEASURED : [ofType];
  const ends = [
    ...pauses
      .filter((pause) => pause.sensorId === sensorId && pause.start <= time && !isOver(pause, time))
      .filter(({ readingTypes }) => readingTypes.some((type) => watched.includes(type)))
      .map(({ end }) => end),
    ...blackouts
      .filter((blackout) => blackout.sensorId === sensorId && blackout.isActive)
      .filter(() => watched.some((type) => MEASURED.includes(type)))
      .flatMap((blackout) => findPeriodOfDay(blackout, time, zone)?.end ?? []),
  ];
  return ends.length > 0 ? Math.max(...ends) : null;
}

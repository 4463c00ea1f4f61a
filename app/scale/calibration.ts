import { isRecord } from "../core/records/json";
import { STORAGE_KEY } from "../core/storageKeys";
import { keyValue } from "../platform/keyValue";
import { type MassUnit, mass } from "./mass";
import type { WeightReading } from "./scaleFormats";

interface CalibrationPoint {
  /** True mass of the standard weight that was put on the scale. */
  readonly target: number;
  /** What the scale read for the standard weight. */
  readonly actual: number;
  readonly massUnit: MassUnit;
}

export interface Calibration {
  readonly dataPoints: readonly CalibrationPoint[];
  /** When the scale was calibrated, in Unix seconds. */
  readonly date?: number;
  /** That of the calibrated scale. Older calibrations have none, and hold for any scale. */
  readonly serial?: string;
}

export const NO_CALIBRATION: Calibration = { dataPoints: [] };

export async function readCalibration(): Promise<Calibration> {
  try {
    const stored: unknown = JSON.parse((await keyValue.get(STORAGE_KEY.WEIGHT_SCALE_CALIBRATION)) ?? "");
    return isRecord(stored) && Array.isArray(stored.dataPoints)
      ? (stored as unknown as Calibration)
      : NO_CALIBRATION;
  } catch {
    return NO_CALIBRATION;
  }
}

export const writeCalibration = (calibration: Calibration): Promise<void> =>
  keyValue.set(STORAGE_KEY.WEIGHT_SCALE_CALIBRATION, JSON.stringify(calibration));

/**
 * Corrects the grams that a scale reads: straight lines join the data points, and readings beyond them are off by as
 * much as the nearest point.
 */
export function createCorrection({ dataPoints }: Calibration): (grams: number) => number {
  const points = dataPoints
    .map(({ target, actual, massUnit }) => ({
      target: mass(target, massUnit).as("g").value,
      actual: mass(actual, massUnit).as("g").value,
    }))
    .toSorted((one, other) => one.actual - other.actual);
  return (grams) => {
    const above = points.findIndex(({ actual }) => grams <= actual);
    const next = points[above];
    const last = points.at(above === -1 ? -1 : above - 1);
    if (!last) return grams;
    if (!next) return grams + (last.target - last.actual);
    if (above === 0) return grams + (next.target - next.actual);
    const share = (grams - last.actual) / (next.actual - last.actual);
    return last.target + share * (next.target - last.target);
  };
}

export const calibrate = (
  reading: WeightReading,
  correct: ReturnType<typeof createCorrection>,
): WeightReading =>
  reading.enableCalibration
    ? { ...reading, value: correct(mass(reading.value, reading.unit).as("g").value), unit: "g" }
    : reading;

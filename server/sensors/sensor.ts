import { enums } from "../../app/graphql/types/enums";
import type { LocationDatabase } from "../data/locationDatabase";
import { readRecord } from "../data/records";
import type { SensorDetails, SensorIncident } from "../data/sensors";
import type { Row } from "../data/tables";
import { type Measured, measureAt } from "./climate";

const { TEMPERATURE, TEMPERATURE_SIMULATED, HUMIDITY, BATTERY, RSSI } = enums.SensorReadingTypeEnum;

const readers: Readonly<Record<number, (measured: Measured) => number>> = {
  [TEMPERATURE]: ({ temperature }) => temperature,
  [TEMPERATURE_SIMULATED]: ({ food }) => food,
  [HUMIDITY]: ({ humidity }) => humidity,
  [BATTERY]: ({ battery }) => battery,
  [RSSI]: ({ signal }) => signal,
};

/** A sensor or gateway that is heard, or silent, at a time. */
export interface Heard {
  readonly row: Row;
  readonly isHeard: (time: number) => boolean;
}

export interface Sensor extends Heard {
  readonly readingTypes: readonly number[];
  /** Null for types that the sensor doesn't measure, and while it is silent. */
  readonly valueAt: (readingType: number, time: number) => number | null;
}

/** Reads a sensor with its place, and with the incidents that change what it measures. */
export function readSensor(
  database: LocationDatabase,
  row: Row,
  incidents: readonly SensorIncident[],
): Sensor | null {
  const id = String(row.id);
  const details = readRecord<SensorDetails>(database, "SensorDetails", id);
  if (!details) return null;
  const own = incidents.filter(({ sensorIds }) => sensorIds.includes(id));
  const isThere = (time: number) => time >= Number(row.createTime);
  const measure = (time: number) => (isThere(time) ? measureAt(details.climate, own, time) : null);
  const isSimulating = Number(row.simulation) !== enums.SimulationTypeEnum.NONE;
  return {
    row,
    readingTypes: [TEMPERATURE, HUMIDITY, BATTERY, RSSI, ...(isSimulating ? [TEMPERATURE_SIMULATED] : [])],
    isHeard: (time) => measure(time) !== null,
    valueAt: (readingType, time) => {
      const measured = measure(time);
      return measured && (readers[readingType]?.(measured) ?? null);
    },
  };
}

import { roundToTenths } from "../../core/numbers/decimals";
import type { AlertEvent } from "../../core/sensorAlerts";
import { nowInSeconds, ONE_HOUR_IN_SECONDS } from "../../core/time";
import { ListTypes } from "../constants";
import { temperatureConverter } from "./temperature";
import { isTemperatureUnit } from "./units";

// What the sensor of an item says. Readings come in degrees Celsius.

interface SensorReading {
  readonly type?: string | null;
  readonly value?: number | null;
  /** Unix seconds. */
  readonly readingTimestamp?: number | null;
}

/** A sensor in its place, as screens query it. */
interface SensorDevice {
  readonly id: string;
  readonly name?: string | null;
  /** Whether it tells how warm food would be, not the air around it. */
  readonly simulation?: string | null;
  readonly simulationSensitivity?: string | null;
  readonly sensorZone?: { readonly id: string } | null;
  readonly readings?: readonly SensorReading[] | null;
  readonly scenarioEvents?: readonly AlertEvent[] | null;
}

export interface SensorItem {
  readonly itemTemplate?: {
    readonly sensorZone?: { readonly device?: SensorDevice | null } | null;
  } | null;
  readonly listInstance?: {
    readonly workflowInstance?: { readonly sensorDevice?: SensorDevice | null } | null;
    readonly listTemplate?: { readonly listType?: string | null } | null;
  } | null;
}

/** The sensor at the item's own place, or the one that watches the whole process. */
export const getAttachedSensorDevice = ({
  itemTemplate,
  listInstance,
}: SensorItem): SensorDevice | undefined =>
  itemTemplate?.sensorZone?.device ?? listInstance?.workflowInstance?.sensorDevice ?? undefined;

const isSensorSimulationOff = (device: SensorDevice | null | undefined): boolean =>
  !device || (device.simulation === "NONE" && device.simulationSensitivity === "NONE");

type Device = SensorDevice | null | undefined;
type ListType = string | null | undefined;

/** Logs follow the air; other lists ask for the food. */
const getReadingType = (device: Device, listType: ListType) =>
  isSensorSimulationOff(device) || listType === ListTypes.Log ? "TEMPERATURE" : "TEMPERATURE_SIMULATED";

/** The newest reading that counts. */
export function getLastTemperatureReading(device: Device, listType: ListType): SensorReading | undefined {
  const type = getReadingType(device, listType);
  return (device?.readings ?? [])
    .filter((reading) => reading.type === type)
    .toSorted((a, b) => (b.readingTimestamp ?? 0) - (a.readingTimestamp ?? 0))[0];
}

export const getLastSensorTemperatureReading = (itemResult: SensorItem): SensorReading | undefined =>
  getLastTemperatureReading(
    getAttachedSensorDevice(itemResult),
    itemResult.listInstance?.listTemplate?.listType,
  );

/** It may still be recorded as the temperature of now. */
export const isSensorReadingValid = (reading: SensorReading | null | undefined): boolean =>
  reading?.readingTimestamp != null && reading.readingTimestamp > nowInSeconds() - ONE_HOUR_IN_SECONDS;

/** A reading in the unit of an item. */
export const getConvertedSensorTemperature = (
  value: number | null | undefined,
  unit: string | null | undefined,
): number =>
  roundToTenths(isTemperatureUnit(unit) ? temperatureConverter(String(value), unit) : Number(value));

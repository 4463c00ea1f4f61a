import { roundToTenths } from "../../core/numbers/decimals";
import type { AlertEvent } from "../../core/sensorAlerts";
import { nowInSeconds, ONE_HOUR_IN_SECONDS } from "../../core/time";
import { ListTypes } from "../constants";
import { temperatureConverter } from "./temperature";
import { isTemperatureUnit } from "./units";

// The readings of an item's sensor, in degrees Celsius.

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
  /** Whether the sensor also tells how warm food would be, and not only the air. */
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

/** Logs take the temperature of the air, other lists that of food. */
const getReadingType = (device: Device, listType: ListType) =>
  isSensorSimulationOff(device) || listType === ListTypes.Log ? "TEMPERATURE" : "TEMPERATURE_SIMULATED";

/** The newest reading of the type that the list needs. */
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

/** Whether the reading has a value, new enough to be recorded as the present temperature. */
export const isSensorReadingValid = (reading: SensorReading | null | undefined): boolean =>
  reading?.value != null &&
  reading.readingTimestamp != null &&
  reading.readingTimestamp > nowInSeconds() - ONE_HOUR_IN_SECONDS;

/** Converts a reading to the item's unit. */
export const getConvertedSensorTemperature = (
  value: number | null | undefined,
  unit: string | null | undefined,
): number =>
  roundToTenths(isTemperatureUnit(unit) ? temperatureConverter(String(value), unit) : Number(value));

import {
  Scenario,
  ScenarioCondition,
  ScenarioEvent,
  Sensor,
  SensorHub,
  SensorZone,
  SensorZoneInstance,
  SensorZoneInstanceReading,
} from "../../app/database/entities";
import { enums } from "../../app/graphql/types/enums";
import type { LocationDatabase } from "../data/locationDatabase";
import { type Row, syncedTables } from "../data/tables";
import { sensorZoneIdOf } from "./content/places";
import { companyId, locationIdOf } from "./location";
import { createWriter, idOf, type Writer } from "./rows";

const { TEMPERATURE, TEMPERATURE_SIMULATED, BATTERY, HUMIDITY, DISCONNECT } = enums.SensorReadingTypeEnum;
const { FRIDGE, FREEZER, NONE } = enums.SimulationTypeEnum;
const { LORAWAN } = enums.SensorDeviceTypeEnum;
const MINUTE = 60;
const HOUR = 3600;
const DAY = 86_400;
/** How often sensors report. */
const INTERVAL = 15 * MINUTE;

/** Degrees Celsius, as sensors measure. */
const zones = [
  { name: "Walk-in cooler", celsius: 2.8, humidity: 78, battery: 92, simulation: FRIDGE },
  { name: "Walk-in freezer", celsius: -20.1, humidity: 61, battery: 64, simulation: FREEZER },
  { name: "Fish drawer", celsius: 0.6, humidity: 90, battery: 88, simulation: FRIDGE },
  { name: "Salad station", celsius: 7.4, humidity: 83, battery: 71, simulation: FRIDGE },
  { name: "Dessert fridge", celsius: 3.3, humidity: 70, battery: 83, simulation: NONE },
  { name: "Bar fridge", celsius: 4.2, humidity: 66, battery: 95, simulation: NONE },
  { name: "Wine cabinet", celsius: 12.5, humidity: 65, battery: 18, simulation: NONE },
] as const;
type Zone = (typeof zones)[number];

const gateways = [
  { name: "Kitchen gateway", macAddress: "5C:CF:7F:20:41:0A" },
  { name: "Bar gateway", macAddress: "5C:CF:7F:20:41:0B" },
] as const;

const scenarios = [
  {
    name: "Fridge too warm",
    readingType: TEMPERATURE,
    behavior: "ABOVE",
    reading: 5,
    unit: "F",
    minutes: 30,
  },
  {
    name: "Freezer too warm",
    readingType: TEMPERATURE,
    behavior: "ABOVE",
    reading: -12,
    unit: "F",
    minutes: 60,
  },
  { name: "Battery low", readingType: BATTERY, behavior: "LOW", reading: 20, unit: "PERCENT", minutes: 0 },
  { name: "Sensor silent", readingType: DISCONNECT, behavior: null, reading: null, unit: null, minutes: 120 },
] as const;

const zoneIdOf = (place: string, { name }: Pick<Zone, "name">) => sensorZoneIdOf(place, name);
export const deviceIdOf = (place: string, { name }: Pick<Zone, "name">) =>
  idOf("sensor in its place", place, name);
const scenarioIdOf = (name: string) => idOf("scenario", name);

export function writeSensors(write: Writer, place: string, now: number): void {
  const installed = now - 40 * DAY;
  const times = { createTime: installed, updateTime: installed };
  const home = { companyId, locationId: locationIdOf(place) };
  for (const gateway of gateways)
    write(SensorHub, {
      id: idOf("gateway", place, gateway.name),
      ...gateway,
      authTime: now,
      ...home,
      ...times,
    });
  zones.forEach((zone, at) => {
    const sensorId = `00000000A84041${idOf(place, zone.name).slice(0, 8).toUpperCase()}0${at}`;
    write(Sensor, { id: sensorId, types: TEMPERATURE | HUMIDITY | BATTERY, companyId, ...times });
    write(SensorZone, { id: zoneIdOf(place, zone), name: zone.name, ...home, ...times });
    write(SensorZoneInstance, {
      id: deviceIdOf(place, zone),
      sensorZoneId: zoneIdOf(place, zone),
      sensorId,
      locationId: home.locationId,
      type: LORAWAN,
      simulation: zone.simulation,
      simulationSensitivity: enums.SimulationSensitivityEnum[zone.simulation === NONE ? "NONE" : "CORE"],
      ...times,
    });
  });
  for (const { name, minutes, ...condition } of scenarios) {
    write(Scenario, { id: scenarioIdOf(name), name, ...home, ...times });
    write(ScenarioCondition, {
      ...condition,
      id: idOf("condition", name),
      scenarioId: scenarioIdOf(name),
      companyId,
      duration: minutes * MINUTE,
      durationInterval: minutes % 60 === 0 ? "HOURS" : "MINUTES",
      immutable: 0,
      ...times,
    });
  }
  writeAlerts(write, place, now);
}

/** The salad station's gasket is torn, which shows here too. */
function writeAlerts(write: Writer, place: string, now: number): void {
  const alerts = [
    {
      zone: "Salad station",
      scenario: "Fridge too warm",
      began: now - 3 * HOUR,
      ended: null,
      text: "Above 41 °F for 30 minutes",
    },
    {
      // No list asks for its temperature: any alert would call for an action there.
      zone: "Wine cabinet",
      scenario: "Battery low",
      began: now - 2 * DAY,
      ended: null,
      text: "Battery at 18 %",
    },
    {
      zone: "Walk-in freezer",
      scenario: "Freezer too warm",
      began: now - 5 * DAY,
      ended: now - 5 * DAY + 2 * HOUR,
      text: "Above 10 °F for an hour",
    },
  ] as const;
  for (const { zone, scenario, began, ended, text } of alerts)
    write(ScenarioEvent, {
      id: idOf("alert", place, zone, scenario),
      scenarioId: scenarioIdOf(scenario),
      sensorZoneId: zoneIdOf(place, { name: zone }),
      companyId,
      locationId: locationIdOf(place),
      description: text,
      startTime: began,
      startedTime: began,
      endTime: ended,
      endedTime: ended,
      serverStopped: 0,
      createTime: began,
      updateTime: ended ?? began,
    });
}

/** Doors open and compressors run: everything swings a little around its mean, the same way at the same time. */
function valuesAt({ celsius, humidity, battery, simulation }: Zone, time: number) {
  const swing = Math.sin(time / HOUR) + Math.sin(time / (4 * HOUR)) / 2;
  const rounded = (value: number) => Math.round(value * 10) / 10;
  return [
    [TEMPERATURE, rounded(celsius + swing * 0.8)],
    ...(simulation === NONE ? [] : [[TEMPERATURE_SIMULATED, rounded(celsius + swing * 0.2)] as const]),
    [HUMIDITY, rounded(humidity + swing * 3)],
    [BATTERY, battery],
  ] as const;
}

/** Each sensor's newest readings take the place of the ones before. */
export function writeReadings(database: LocationDatabase, place: string, now: number): void {
  const time = now - (now % INTERVAL);
  const [newest] = database.query("SELECT max(lastReadTime) AS time FROM SensorZoneInstance");
  if (Number(newest?.time ?? 0) >= time) return;
  const write = createWriter(database);
  const change = (entity: typeof SensorZoneInstance | typeof SensorZoneInstanceReading, changes: Row) => {
    const table = syncedTables.get(entity.tableName);
    const row = table && database.find(table, changes);
    if (row) database.update(table, row, changes, database.clock.change());
    return row !== undefined;
  };
  for (const zone of zones) {
    const sensorZoneInstanceId = deviceIdOf(place, zone);
    change(SensorZoneInstance, { id: sensorZoneInstanceId, lastReadTime: time });
    for (const [type, value] of valuesAt(zone, time)) {
      const reading = {
        id: idOf("reading", sensorZoneInstanceId, type),
        value,
        readingTime: time,
        updateTime: time,
      };
      if (!change(SensorZoneInstanceReading, reading))
        write(SensorZoneInstanceReading, { ...reading, sensorZoneInstanceId, type, createTime: time });
    }
  }
}

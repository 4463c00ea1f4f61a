import { SensorHub, SensorZoneInstance, SensorZoneInstanceReading } from "../../app/database/entities";
import type { TableRows } from "../../app/http/syncHttpClient";
import { randomId } from "../connection/secrets";
import type { LocationDatabase } from "../data/locationDatabase";
import { readRecord, readRecords, writeRecord } from "../data/records";
import { RowChanges } from "../data/rowChanges";
import type { SensorIncident } from "../data/sensors";
import { tableOf } from "../data/tables";
import { watch } from "./alerts";
import { INTERVAL } from "./rules";
import { type Heard, readSensor, type Sensor } from "./sensor";

const DAY = 86_400;
/** A server that was off for longer leaves out what happened earlier. */
const LOOKS_BACK = 7 * DAY;
/** Seconds until a gateway or sensor that was just set up is first heard. */
const FIRST_WORD = 60;

const CLOCK = "SensorClock";
/** The time up to which all sensors and rules have been followed. */
interface SensorClock {
  readonly id: typeof CLOCK;
  readonly time: number;
}

export const followFrom = (database: LocationDatabase, time: number): void =>
  writeRecord<SensorClock>(database, CLOCK, { id: CLOCK, time: time - (time % INTERVAL) });

/** Gateways or sensors that have been set up and not heard since. */
const findNew = (database: LocationDatabase, table: string, column: string, now: number) =>
  database.query(
    `SELECT * FROM ${table} WHERE active = 1 AND ${column} IS NULL AND updateTime <= ?`,
    now - FIRST_WORD,
  );

/** The latest time at which a device was heard, or null when it wasn't heard since the known one. */
function findLastHeard({ isHeard }: Heard, known: number, latest: number): number | null {
  for (let time = latest; time > known; time -= INTERVAL) if (isHeard(time)) return time;
  return null;
}

function writeReadings(changes: RowChanges, { row, readingTypes, valueAt }: Sensor, time: number): void {
  const { database } = changes;
  const readings = tableOf(SensorZoneInstanceReading);
  changes.update(tableOf(SensorZoneInstance), row, { lastReadTime: time });
  for (const type of readingTypes) {
    const reading = { value: valueAt(type, time), readingTime: time, updateTime: time };
    const [known] = database.query(
      "SELECT * FROM SensorZoneInstanceReading WHERE sensorZoneInstanceId = ? AND type = ?",
      row.id ?? null,
      type,
    );
    if (known) changes.update(readings, known, reading);
    else
      changes.insert(readings, {
        ...reading,
        id: randomId(),
        sensorZoneInstanceId: row.id ?? null,
        type,
        createTime: time,
      });
  }
}

/**
 * Lets the location's sensors measure until a time, in unix seconds, and has their rules raise and end alerts. What happened
 * meanwhile counts from when it happened, so it doesn't matter how often this is called. Gives the rows that devices have
 * to hear of.
 */
export function runSensors(database: LocationDatabase, now: number): readonly TableRows[] {
  const clock = readRecord<SensorClock>(database, CLOCK, CLOCK);
  if (!clock) return [];
  const latest = now - (now % INTERVAL);
  const newGateways = findNew(database, "SensorHub", "authTime", now);
  const newSensors = findNew(database, "SensorZoneInstance", "lastReadTime", now);
  if (clock.time >= latest && newGateways.length + newSensors.length === 0) return [];

  const changes = new RowChanges(database);
  database.transaction(() => {
    const incidents = readRecords<SensorIncident>(database, "SensorIncident");
    const read = (row: (typeof newSensors)[number]) => readSensor(database, row, incidents) ?? [];
    for (const row of newGateways) changes.update(tableOf(SensorHub), row, { authTime: now });
    for (const sensor of newSensors.flatMap(read))
      if (sensor.isHeard(now)) writeReadings(changes, sensor, now);
    if (clock.time >= latest) return;

    const gateways = database
      .query("SELECT * FROM SensorHub WHERE active = 1 AND authTime IS NOT NULL")
      .map((row) => readGateway(row, incidents));
    for (const gateway of gateways) {
      const heard = findLastHeard(gateway, Number(gateway.row.authTime), latest);
      if (heard !== null) changes.update(tableOf(SensorHub), gateway.row, { authTime: heard });
    }
    const sensors = database
      .query("SELECT * FROM SensorZoneInstance WHERE active = 1 AND lastReadTime IS NOT NULL")
      .flatMap(read);
    for (const sensor of sensors) {
      const heard = findLastHeard(sensor, Number(sensor.row.lastReadTime), latest);
      if (heard !== null) writeReadings(changes, sensor, heard);
    }
    const from = Math.max(clock.time, latest - LOOKS_BACK) + INTERVAL;
    watch(changes, { sensors, gateways }, { from, until: latest });
    followFrom(database, latest);
  });
  return changes.changed();
}

const readGateway = (row: Heard["row"], incidents: readonly SensorIncident[]): Heard => {
  const own = incidents.filter(({ gatewayId }) => gatewayId === row.id);
  return {
    row,
    isHeard: (time) => !own.some(({ start, end }) => start <= time && (end === null || time < end)),
  };
};

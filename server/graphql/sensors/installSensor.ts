/*
 * Installs sensors and keeps what belongs to an installation: the place, the hardware row, the
 * details record and the history. A sensor gets its place first, because the details, the history
 * and the template rules all use the id of the row that this step returns. The details are read
 * before they are overwritten, since the old values decide what is kept and what the history says.
 * The helpers for history, hardware and sensors heard nearby are also exported for use on their
 * own.
 */
import {
  Sensor,
  SensorZone,
  SensorZoneInstance,
  SensorZoneInstanceReading,
} from "../../../app/database/entities";
import { enums } from "../../../app/graphql/types/enums";
import { randomId } from "../../connection/secrets";
import { readRecord, writeRecord } from "../../data/records";
import type { SensorDetails, SensorHistoryEntry, SensorTemplate } from "../../data/sensors";
import { tableOf } from "../../data/tables";
import { addRow, changeRow } from "../changes";
import { type LocatedRow, nowIn, type ServerContext } from "../context";
import { giveTemplateRules } from "./templateRules";
import { findTemplate } from "./templates";

const { TEMPERATURE, HUMIDITY, BATTERY, RSSI } = enums.SensorReadingTypeEnum;

/** Degrees Celsius that are usual in such a unit. */
const USUAL = { FREEZER: -19, FRIDGE: 3, OTHER: 20 } as const;

export const addToHistory = (
  context: ServerContext,
  { id }: LocatedRow,
  action: SensorHistoryEntry["action"],
  hardwareId: string,
): void => {
  // The hardware number is stored with the entry, so the entry still tells which device it was
  // about if the sensor gets other hardware.
  const entry = { id: randomId(), sensorId: String(id), action, hardwareId, time: nowIn(context) };
  writeRecord<SensorHistoryEntry>(context.database(), "SensorHistoryEntry", entry);
};

/** Devices need a row for each piece of hardware. */
export function addHardware(context: ServerContext, hardwareId: string): void {
  // Makes the call repeatable: hardware that already has a row is left as it is.
  if (context.database().find(tableOf(Sensor), { id: hardwareId })) return;
  const time = nowIn(context);
  // Each reading type is a bit, so one number says that the device measures all three.
  const types = TEMPERATURE | HUMIDITY | BATTERY;
  const { companyId } = context;
  addRow(context, Sensor, { id: hardwareId, types, companyId, createTime: time, updateTime: time });
}

/** Gateways still hear a Bluetooth sensor that was removed from its place, so it can be added again. */
export function leaveNearby(context: ServerContext, { id, sensorId = null, type }: LocatedRow): void {
  if (type !== enums.SensorDeviceTypeEnum.BLUETOOTH) return;
  const { locationId } = context;
  const time = nowIn(context);
  const times = { createTime: time, updateTime: time };
  // The new row has no sensorZoneId, which is how installSensor later sees that the sensor has no
  // place yet.
  const heard = { id: randomId(), sensorId, type, locationId, lastReadTime: time, ...times };
  addRow(context, SensorZoneInstance, heard);
  // Takes the signal strength from the row that is being left, by its old id. Other readings are
  // not carried over.
  const [signal] = context
    .database()
    .query(
      "SELECT value, type FROM SensorZoneInstanceReading WHERE sensorZoneInstanceId = ? AND type = ?",
      id ?? null,
      RSSI,
    );
  const reading = { id: randomId(), sensorZoneInstanceId: heard.id, readingTime: time, ...times };
  // The signal gives value and type, while the id, the times and the link to the new row come from
  // the reading. Without a stored signal no reading is added.
  if (signal) addRow(context, SensorZoneInstanceReading, { ...signal, ...reading });
}

interface Installation {
  readonly hardwareId: string;
  readonly name: string;
  readonly templateId: string | null;
  /** Gives the sensor the rules of its template. */
  readonly withRules: boolean;
}

/** Puts a sensor in a new place, or renames the place that it has. */
function placeSensor(context: ServerContext, known: LocatedRow | null, { hardwareId, name }: Installation) {
  const { companyId, locationId } = context;
  const time = nowIn(context);
  const times = { createTime: time, updateTime: time };
  const [zone] = known
    ? context.database().query("SELECT * FROM SensorZone WHERE id = ?", known.sensorZoneId ?? null)
    : [];
  // A sensor that has a place keeps it. Only the zone is renamed, so the sensor's own row is
  // returned unchanged.
  if (known && zone) {
    changeRow(context, SensorZone, zone, { name, updateTime: time });
    return known;
  }
  const sensorZoneId = String(
    addRow(context, SensorZone, { id: randomId(), name, companyId, locationId, ...times }).id,
  );
  // A sensor that was only heard nearby keeps its row and type and is now tied to the new zone.
  if (known) return changeRow(context, SensorZoneInstance, known, { sensorZoneId, updateTime: time });
  // The hardware row comes first, because the row added next points to it through sensorId.
  addHardware(context, hardwareId);
  return addRow(context, SensorZoneInstance, {
    id: randomId(),
    sensorZoneId,
    sensorId: hardwareId,
    locationId,
    type: enums.SensorDeviceTypeEnum.LORAWAN,
    ...times,
  });
}

function applyTemplate(
  context: ServerContext,
  sensor: LocatedRow,
  { simulation, simulationSensitivity }: SensorTemplate,
) {
  return changeRow(context, SensorZoneInstance, sensor, { simulation, simulationSensitivity });
}

export function installSensor(
  context: ServerContext,
  known: LocatedRow | null,
  installation: Installation,
): LocatedRow {
  const { hardwareId, templateId, withRules } = installation;
  const sensor = placeSensor(context, known, installation);
  const id = String(sensor.id);
  const template = findTemplate(context, templateId);
  const details = readRecord<SensorDetails>(context.database(), "SensorDetails", id);
  // Also true for a known sensor without a place, so adding back one that was heard nearby counts
  // as an activation.
  const isNew = !known?.sensorZoneId;
  // An existing climate stays even when the template changes. A first one starts from the unit
  // type: 3 degrees for a FRIDGE, 20 without a template. Without a template the earlier templateId
  // stays too, and configureTime moves only for a new installation.
  writeRecord<SensorDetails>(context.database(), "SensorDetails", {
    id,
    climate: details?.climate ?? {
      celsius: USUAL[template?.unitType ?? "OTHER"],
      humidity: 70,
      battery: 100,
      signal: -75,
    },
    templateId: template?.id ?? details?.templateId ?? null,
    configureTime: isNew ? nowIn(context) : (details?.configureTime ?? nowIn(context)),
    isShaken: details?.isShaken ?? false,
  });
  // One entry at most: a new sensor is logged as activated even if it also gets a template, and
  // choosing the same template again logs nothing.
  if (isNew) addToHistory(context, sensor, "ACTIVATE_SENSOR", hardwareId);
  else if (template && template.id !== details?.templateId)
    addToHistory(context, sensor, "CHANGE_TEMPLATE", hardwareId);
  if (template && withRules) giveTemplateRules(context, sensor, template);
  return template ? applyTemplate(context, sensor, template) : sensor;
}

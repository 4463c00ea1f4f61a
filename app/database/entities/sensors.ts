/*
 * Declares sensors, the places they measure, their readings and the alerts. A `SensorZoneInstance`
 * joins one sensor to one zone, and readings hang on that instance. A `Scenario` has its limits in
 * `ScenarioCondition` rows, and a `ScenarioEvent` records an alert with columns for both a zone
 * and a hub. `Sensor` has no `sync` at all, instances and hubs sync both ways, and the rest only
 * come down.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, real, text } from "./declare";

/** Stays on the device. A sensor without a row counts as inactive. */
export const Sensor = entity("Sensor", {
  columns: {
    id: text({ key: true, notNull: true }),
    syncedTime: int(),
    dirtyTime: int(),
    createTime: int({ notNull: true }),
    updateTime: int({ notNull: true }),
    types: int({ notNull: true }),
    companyId: text({ notNull: true }),
    active: int({ notNull: true, default: 1 }),
  },
});

/** A place that a sensor measures. */
export const SensorZone = entity("SensorZone", {
  sync: "down",
  columns: {
    id: text({ key: true, notNull: true }),
    syncedTime: int(),
    dirtyTime: int(),
    createTime: int({ notNull: true }),
    companyId: text({ notNull: true }),
    updateTime: int(),
    locationId: text(),
    contentGroupId: text(),
    active: int({ notNull: true, default: 1 }),
    name: text({ notNull: true }),
  },
});

/** A sensor in its place. */
export const SensorZoneInstance = entity("SensorZoneInstance", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    sensorZoneId: text({ index: true }),
    sensorId: text(),
    locationId: text(),
    type: int(),
    lastReadTime: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    simulation: int({ notNull: true, default: 0 }),
    simulationSensitivity: int({ notNull: true, default: 0 }),
  },
});

/**
 * A reading belongs to a `SensorZoneInstance`, so the way to the sensor or the place leads through
 * that row. One row holds one `value`, and `type` decides what it means: 4.5 alone could be a
 * temperature or a voltage. The index covers only the instance, so finding the latest reading
 * still means ordering by `readingTime`.
 */
export const SensorZoneInstanceReading = entity("SensorZoneInstanceReading", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    sensorZoneInstanceId: text({ index: true }),
    type: int(),
    value: real(),
    readingTime: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** A gateway that sensors report to. */
export const SensorHub = entity("SensorHub", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    syncedTime: int(),
    dirtyTime: int(),
    companyId: text(),
    locationId: text(),
    name: text(),
    macAddress: text(),
    ssid: text(),
    ipAddress: text(),
    authTime: int(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    /** A salted digest. */
    password: text(),
    passwordSalt: text(),
    lastConfigureTime: int(),
  },
});

/** What a sensor tells, as `ScenarioCondition.readingType` stores it. Simulated is how warm food would be there. */
export const SensorReadingTypeEnum = {
  DISCONNECT: 0,
  TEMPERATURE: 1,
  BATTERY: 2,
  HUMIDITY: 4,
  RSSI: 8,
  VOLTAGE: 16,
  DOOR: 32,
  TAMPER: 64,
  LIQUID: 128,
  TEMPERATURE_SIMULATED: 256,
  SNR: 512,
  DATA_RATE: 1024,
  SHAKE: 2048,
} as const;

/** A rule that raises alerts. */
export const Scenario = entity("Scenario", {
  sync: "down",
  columns: {
    id: text({ key: true, notNull: true }),
    syncedTime: int(),
    dirtyTime: int(),
    createTime: int({ notNull: true }),
    updateTime: int({ notNull: true }),
    name: text({ notNull: true }),
    active: int({ notNull: true, default: 1 }),
    companyId: text({ notNull: true }),
    locationId: text(),
  },
});

/**
 * `readingType` holds a number of `SensorReadingTypeEnum`. Apart from `DISCONNECT` these are
 * single bits, but `DISCONNECT` is 0 and no mask can find it, so compare for equality. `reading`
 * and `secondReading` are to be read together with `unit`, and `duration` with `durationInterval`.
 * No column tells how several conditions of one scenario combine.
 */
export const ScenarioCondition = entity("ScenarioCondition", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    scenarioId: text({ index: true }),
    companyId: text(),
    readingType: int(),
    reading: real(),
    secondReading: real(),
    behavior: text(),
    duration: int(),
    durationInterval: text(),
    immutable: int(),
    unit: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** An alert. It lasts while `endTime` is NULL. */
export const ScenarioEvent = entity("ScenarioEvent", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    scenarioId: text(),
    sensorHubId: text({ index: true }),
    sensorZoneId: text({ index: true }),
    companyId: text(),
    locationId: text(),
    description: text(),
    startTime: int(),
    endTime: int(),
    startedTime: int(),
    endedTime: int(),
    serverStopped: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

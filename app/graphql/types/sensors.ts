import {
  children,
  column,
  common,
  expression,
  onServer,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { anyOf, sql } from "../execution/sql";
import type { Arguments } from "../schema/inputs";
import { enums } from "./enums";

const readingTypes = Object.values(enums.SensorReadingTypeEnum).join();

export const sensorTypes = {
  SensorDevice: {
    table: "SensorZoneInstance",
    rows: `(SELECT instance.*, zone.name AS sensorName, ifnull(sensor.active, 0) AS sensorIsActive
      FROM SensorZoneInstance instance LEFT JOIN SensorZone zone ON zone.id = instance.sensorZoneId
      LEFT JOIN Sensor sensor ON sensor.id = instance.sensorId)`,
    fields: {
      ...common,
      isActive: expression(
        (device) => sql`${device}.active & ${device}.sensorIsActive & (${device}.sensorName IS NOT NULL)`,
      ),
      name: expression((device) => sql`${device}.sensorName`),
      userReadableId: column("sensorId", (id) => (id ? String(id).replace(/^0+/, "") : "--")),
      location: reference("locationId"),
      sensorZone: reference("sensorZoneId"),
      scenarioEvents: children("sensorZoneId", {
        parentKey: "sensorZoneId",
        order: { startTime: "DESC" },
      }),
      readings: related<Arguments["SensorDevice"]["readings"]>(
        (device, reading, { args: { filter } }) =>
          sql`${reading}.sensorZoneInstanceId = ${device}.id AND ${
            filter?.readingTypes ? sql`${reading}.type IN ${anyOf(filter.readingTypes)}` : sql`1`
          }`,
        { order: { readingTime: "DESC" } },
      ),
      scenarios: onServer,
      sensorTemplate: onServer,
      lastConfigureTimestamp: onServer,
      batteryLevel: onServer,
      batteryDrainVibration: onServer,
      batteryDrainSignal: onServer,
      signalStrength: onServer,
      frequency: onServer,
      model: onServer,
      firmwareVersion: onServer,
      isInBlackout: onServer,
      blackoutEndTimestamp: onServer,
      blackouts: onServer,
      historyItems: onServer,
    },
  },
  SensorReading: {
    table: "SensorZoneInstanceReading",
    fields: { readingTimestamp: column("readingTime") },
  },
  SensorZone: {
    table: "SensorZone",
    fields: {
      ...common,
      device: related((zone, device) => sql`${device}.sensorZoneId = ${zone}.id`, {
        order: { active: "DESC", createTime: "DESC" },
      }),
    },
  },
  SensorHub: {
    table: "SensorHub",
    fields: {
      ...common,
      authTimestamp: column("authTime"),
      loRaNodeId: onServer,
      scenarioEvents: children("sensorHubId", { order: { startTime: "DESC" } }),
    },
  },
  Scenario: {
    table: "Scenario",
    fields: {
      ...common,
      company: reference("companyId"),
      location: reference("locationId"),
      readingType: expression(
        (scenario) =>
          sql`(SELECT readingType FROM ScenarioCondition WHERE scenarioId = ${scenario}.id ORDER BY active DESC, createTime LIMIT 1)`,
      ),
      contentGroup: onServer,
      alertType: onServer,
      behavior: onServer,
      reading: onServer,
      secondReading: onServer,
      unit: onServer,
      conditionType: onServer,
      duration: onServer,
      durationInterval: onServer,
      window: onServer,
      windowInterval: onServer,
      isSettingsAlert: onServer,
      isSystemAlert: onServer,
      immutable: onServer,
      listTemplates: onServer,
      sensorDevices: onServer,
      notifications: onServer,
    },
  },
  ScenarioCondition: {
    table: "ScenarioCondition",
    rows: `(SELECT * FROM ScenarioCondition WHERE readingType IN (${readingTypes}))`,
    fields: { ...common, scenario: reference("scenarioId"), company: reference("companyId") },
  },
  ScenarioEvent: {
    table: "ScenarioEvent",
    rows: "(SELECT * FROM ScenarioEvent WHERE endTime IS NULL)",
    fields: {
      ...common,
      startTimestamp: column("startTime"),
      startedTimestamp: column("startedTime"),
      endTimestamp: column("endTime"),
      endedTimestamp: column("endedTime"),
      isServerStopped: column("serverStopped"),
      scenario: reference("scenarioId"),
      sensorHub: reference("sensorHubId"),
      sensorDevice: related((event, device) => sql`${device}.sensorZoneId = ${event}.sensorZoneId`, {
        order: { active: "DESC", createTime: "DESC" },
      }),
      company: reference("companyId"),
      location: reference("locationId"),
      condition: related((event, condition) => sql`${condition}.scenarioId = ${event}.scenarioId`, {
        order: { active: "DESC", createTime: "ASC" },
      }),
      alertType: onServer,
      readingType: onServer,
      behavior: onServer,
      reading: onServer,
      secondReading: onServer,
      value: onServer,
      duration: onServer,
      isInternalSystemAlert: onServer,
      notifications: onServer,
    },
  },
} satisfies Record<string, TypeMapping>;

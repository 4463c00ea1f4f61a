/*
 * Sets up the demo's sensors for a place and then lets them run up to now. `writeSensors` first
 * stores the equipment, the templates and the rules, then the incidents that disturb the readings,
 * then the past alerts that fit these incidents. At the end it starts `runSensors` on all of this,
 * so the records have to be there before. The helpers share no state but the database and the
 * writer, and refer to each other's records through ids built from place and name.
 */
import { idOf } from "../../app/core/uuid";
import {
  Scenario,
  ScenarioCondition,
  Sensor,
  SensorHub,
  SensorZone,
  SensorZoneInstance,
  SensorZoneInstanceReading,
} from "../../app/database/entities";
import { enums } from "../../app/graphql/types/enums";
import type { LocationDatabase } from "../data/locationDatabase";
import { writeRecord } from "../data/records";
import type {
  AlertLight,
  GatewayDetails,
  ScenarioDetails,
  ScenarioNotification,
  SensorAdmins,
  SensorDetails,
  SensorHistoryEntry,
  SensorIncident,
  SensorTemplateGroup,
} from "../data/sensors";
import { followFrom, runSensors } from "../sensors/run";
import { sensorZoneIdOf } from "./content/places";
import {
  DAY,
  gateways,
  HOUR,
  lights,
  MINUTE,
  nearby,
  scenarioIdOf,
  scenarios,
  templateGroups,
  unitRules,
  type Zone,
  zones,
} from "./content/sensors";
import { companyId, locationIdOf, personIdOf, roleIdOf } from "./location";
import { createWriter, type Writer } from "./rows";
import { listWarmings, writeAlerts } from "./sensorAlerts";

const { TEMPERATURE, BATTERY, HUMIDITY, RSSI } = enums.SensorReadingTypeEnum;
const { NONE } = enums.SimulationTypeEnum;
const { LORAWAN, BLUETOOTH } = enums.SensorDeviceTypeEnum;

/**
 * Zone and device have separate ids made from the same place and name: the zone is the spot, and
 * the device is the sensor installed there.
 */
const zoneIdOf = (place: string, { name }: Pick<Zone, "name">) => sensorZoneIdOf(place, name);
export const deviceIdOf = (place: string, { name }: Pick<Zone, "name">) =>
  idOf("sensor in its place", place, name);
export const gatewayIdOf = (place: string, name: string) => idOf("gateway", place, name);
/**
 * Without the place, since `writeTemplates` writes the same templates for each location.
 */
const templateIdOf = (name: string) => idOf("sensor template", name);

/** Writes the location's sensors, gateways and lights, with their incidents. */
export function writeSensors(database: LocationDatabase, place: string, now: number): void {
  const write = createWriter(database);
  // Long before the oldest demo alert, which is about a month old, so no alert comes before its
  // sensor.
  const installed = now - 400 * DAY;
  writeGateways(database, write, place, installed);
  writeZones(database, write, place, installed);
  writeNearby(write, place, now);
  writeTemplates(database);
  writeRules(database, write, place, installed);
  const sensorAdmins = ["Maria Alvarez", "Daniel Okafor"].map(personIdOf);
  writeRecord<SensorAdmins>(database, "SensorAdmins", { id: locationIdOf(place), personIds: sensorAdmins });
  for (const light of lights)
    writeRecord<AlertLight>(database, "AlertLight", {
      id: idOf("light", place, light.name),
      ...light,
      isActive: true,
      enqueueTime: now,
    });

  // Battery level and times match the two alerts of the patio cooler in `listAlerts`: low for five
  // days, silent for three. Change them together, or the alerts no longer fit the readings.
  const silence = { sensorIds: [deviceIdOf(place, { name: "Patio cooler" })], battery: 6 };
  const incidents: readonly Omit<SensorIncident, "id">[] = [
    // The battery ran down, and then the sensor fell silent.
    { ...silence, start: now - 5 * DAY, end: now - 3 * DAY, degrees: 0 },
    { ...silence, start: now - 3 * DAY, end: null },
    // Begins within the hours that `runSensors` goes through below, which raises the alert.
    { sensorIds: [], gatewayId: gatewayIdOf(place, "Cellar gateway"), start: now - 4 * HOUR, end: null },
    ...listWarmings(now).map(({ zone, ...warming }) => ({
      ...warming,
      sensorIds: [deviceIdOf(place, { name: zone })],
    })),
  ];
  // The position in the list is part of the id, so inserting or reordering incidents changes the
  // ids of those that follow.
  incidents.forEach((incident, at) =>
    writeRecord<SensorIncident>(database, "SensorIncident", { id: idOf("incident", place, at), ...incident }),
  );
  writeAlerts(database, write, place, now);
  // Goes through the last hours, so that readings and alerts stand as they would by now.
  followFrom(database, now - 3 * HOUR);
  runSensors(database, now);
}

function writeGateways(database: LocationDatabase, write: Writer, place: string, installed: number): void {
  for (const gateway of gateways) {
    const id = gatewayIdOf(place, gateway.name);
    // The entries of `gateways` differ in their fields. One without a `macAddress` is stored with
    // null, and one without a `loRaNodeId` gets no details.
    write(SensorHub, {
      id,
      name: gateway.name,
      macAddress: "macAddress" in gateway ? gateway.macAddress : null,
      authTime: installed,
      companyId,
      locationId: locationIdOf(place),
      createTime: installed,
      updateTime: installed,
    });
    if ("loRaNodeId" in gateway)
      writeRecord<GatewayDetails>(database, "GatewayDetails", { id, loRaNodeId: gateway.loRaNodeId });
  }
}

function writeZones(database: LocationDatabase, write: Writer, place: string, installed: number): void {
  const times = { createTime: installed, updateTime: installed };
  const home = { companyId, locationId: locationIdOf(place) };
  zones.forEach((zone, at) => {
    const id = deviceIdOf(place, zone);
    // 22 fixed characters, eight from the id, a zero and the position make 32 characters as long
    // as the position has one digit. The position also keeps the numbers within a place apart.
    const hardwareId = `0000000000000000a84041${idOf(place, zone.name).slice(0, 8)}0${at}`;
    // The reading types are bit flags, joined into one number that says what the sensor can
    // measure.
    write(Sensor, { id: hardwareId, types: TEMPERATURE | HUMIDITY | BATTERY, companyId, ...times });
    write(SensorZone, { id: zoneIdOf(place, zone), name: zone.name, ...home, ...times });
    write(SensorZoneInstance, {
      id,
      sensorZoneId: zoneIdOf(place, zone),
      sensorId: hardwareId,
      locationId: home.locationId,
      type: LORAWAN,
      simulation: zone.simulation,
      simulationSensitivity: enums.SimulationSensitivityEnum[zone.simulation === NONE ? "NONE" : "CORE"],
      lastReadTime: installed,
      ...times,
    });
    const { celsius, humidity, battery, template } = zone;
    // Holds the normal climate of the zone. `listWarmings` subtracts the same `celsius` from an
    // alert's value, so its `degrees` are a difference from this normal. The signal gets weaker
    // with the position: -68 for the first zone, -86 for the fourth.
    writeRecord<SensorDetails>(database, "SensorDetails", {
      id,
      climate: { celsius, humidity, battery, signal: -68 - at * 6 },
      templateId: template && templateIdOf(template),
      configureTime: installed,
      isShaken: zone.name === "Fish drawer",
    });
    // Gives the history its first entry. The id comes from the device, so there is one
    // installation for each.
    writeRecord<SensorHistoryEntry>(database, "SensorHistoryEntry", {
      id: idOf("installation", id),
      sensorId: id,
      action: "ACTIVATE_SENSOR",
      hardwareId,
      time: installed,
    });
  });
}

function writeNearby(write: Writer, place: string, now: number): void {
  const times = { createTime: now, updateTime: now };
  // Sensors within reach that aren't installed: their instances are stored without a zone, and
  // their one reading is the signal strength.
  for (const { hardwareId, signal } of nearby) {
    const id = idOf("sensor nearby", place, hardwareId);
    // Fills up with zeros on the left to 32 characters, the length that `writeZones` uses for its
    // hardware ids.
    const number = hardwareId.padStart(32, "0");
    write(Sensor, { id: number, types: TEMPERATURE | HUMIDITY | BATTERY, companyId, ...times });
    write(SensorZoneInstance, {
      id,
      sensorId: number,
      locationId: locationIdOf(place),
      type: BLUETOOTH,
      lastReadTime: now,
      ...times,
    });
    write(SensorZoneInstanceReading, {
      id: idOf("reading", id),
      sensorZoneInstanceId: id,
      type: RSSI,
      value: signal,
      readingTime: now,
      ...times,
    });
  }
}

function writeTemplates(database: LocationDatabase): void {
  for (const { name, icon, templates } of templateGroups)
    writeRecord<SensorTemplateGroup>(database, "SensorTemplateGroup", {
      id: idOf("template group", name),
      name,
      icon,
      templates: templates.map((template) => {
        // Simulation and limit depend on the template's unit, not on the template itself. A unit
        // without a limit has null in `above` and gets no condition. Minutes become seconds, so 30
        // is stored as 1800.
        const { simulation, above, minutes } = unitRules[template.unit];
        return {
          id: templateIdOf(template.name),
          name: template.name,
          unitType: template.unit,
          simulation,
          simulationSensitivity: enums.SimulationSensitivityEnum[simulation === NONE ? "NONE" : "CORE"],
          conditions:
            above === null
              ? []
              : [{ readingType: TEMPERATURE, behavior: "ABOVE", reading: above, duration: minutes * MINUTE }],
        };
      }),
    });
}

function writeRules(database: LocationDatabase, write: Writer, place: string, installed: number): void {
  const times = { createTime: installed, updateTime: installed };
  // What is left in `condition` goes into the condition's row as it is. The fields named before it
  // are taken out because they belong to other records or need converting first.
  for (const { name, minutes, alertType = "ALERT", zones: places, tells = [], ...condition } of scenarios) {
    const id = scenarioIdOf(name);
    // Says in which unit the duration is shown, while the duration itself is stored in seconds.
    // 120 minutes count as hours, but 90 stay minutes because they don't make whole hours.
    const durationInterval = minutes % 60 === 0 ? "HOURS" : "MINUTES";
    write(Scenario, { id, name, companyId, locationId: locationIdOf(place), ...times });
    // `condition` is spread first, so the ids and times set here win over fields of the same name.
    write(ScenarioCondition, {
      ...condition,
      id: idOf("condition", name),
      scenarioId: id,
      companyId,
      duration: minutes * MINUTE,
      durationInterval,
      immutable: 0,
      ...times,
    });
    // A rule that names zones is a settings alert tied to the devices there. One without zones is
    // a system alert, and its `sensorIds` are null rather than an empty list.
    writeRecord<ScenarioDetails>(database, "ScenarioDetails", {
      id,
      alertType,
      conditionType: "CONTINUOUS",
      window: null,
      windowInterval: null,
      isSettingsAlert: places !== undefined,
      isSystemAlert: places === undefined,
      immutable: [],
      listTemplateIds: [],
      sensorIds: places?.map((zone) => deviceIdOf(place, { name: zone })) ?? null,
    });
    // Writes one record for each channel, with just that channel switched on. The record for SMS
    // has no roles, so the roles in `tells` are set for push and email alone. The reminder's
    // interval is filled in although reminders are off.
    (["Push", "Email", "SMS"] as const).forEach((channel) =>
      writeRecord<ScenarioNotification>(database, "ScenarioNotification", {
        id: idOf("notification", name, channel),
        scenarioId: id,
        isActive: true,
        enablePushNotification: channel === "Push",
        enableEmailNotification: channel === "Email",
        enableSMSNotification: channel === "SMS",
        notifyCompanyAdmins: false,
        notifyContentGroupAdmins: false,
        notifyLocationAdmins: false,
        notifyOnEventStart: true,
        notifyOnEventEnd: true,
        sendReminder: false,
        reminderInterval: minutes * MINUTE,
        reminderUnit: durationInterval,
        roleIds: channel === "SMS" ? [] : tells.map(roleIdOf),
      }),
    );
  }
}

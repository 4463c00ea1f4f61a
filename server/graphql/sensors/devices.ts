/*
 * Lists the sensors of a location, describes their state and carries out their installation,
 * naming, hardware exchange and removal. A sensor is a SensorZoneInstance row whose hardware
 * number can change while its id stays, and its name is kept on the SensorZone it points to.
 * Mutations check a right, find the sensor through deviceOf or workingDeviceOf, change the rows
 * and mostly answer through payloadOf, which reads the sensor anew. Settings and history are
 * separate records under the sensor's id.
 */
import { GraphQLError } from "graphql";
import { SENSOR_NOT_ACTIVE } from "../../../app/core/refusals";
import { ItemTemplate, SensorZone, SensorZoneInstance } from "../../../app/database/entities";
import { parseEitherId } from "../../../app/graphql/execution/ids";
import { allOf, oneOf, type Sql, sql } from "../../../app/graphql/execution/sql";
import type { Arguments } from "../../../app/graphql/schema/inputs";
import { enums } from "../../../app/graphql/types/enums";
import { readRecord, readRecords } from "../../data/records";
import { RowChanges } from "../../data/rowChanges";
import type { SensorDetails, SensorHistoryEntry } from "../../data/sensors";
import { endOrphanedAlerts } from "../../sensors/alerts";
import { changeRow, requireRow } from "../changes";
import { type Answers, type FieldAnswer, type LocatedRow, nowIn, type ServerContext } from "../context";
import { requireRight } from "../rights";
import { rowById, rowsWhere } from "../rows";
import { isSensor, isSoldToOthers, plainNumber, requireDeviceRight } from "./hardware";
import { addHardware, addToHistory, installSensor, leaveNearby } from "./installSensor";

const { BATTERY, RSSI } = enums.SensorReadingTypeEnum;
const { LORAWAN } = enums.SensorDeviceTypeEnum;

const isFound = (device: Sql, { filter }: Arguments["Query"]["sensorDevices"]): Sql => {
  const { operator, lastReadTimeAfter, includeUnnamedSensorDevices } = filter?.logicalFilter ?? {};
  const conditions = [
    lastReadTimeAfter != null && sql`${device}.lastReadTime > ${lastReadTimeAfter}`,
    includeUnnamedSensorDevices === false && sql`${device}.sensorName IS NOT NULL`,
  ];
  // The choice of OR needs at least one condition. If the filter sets none, allOf is used whatever
  // the operator says.
  const isAlternative = operator === "OR" && conditions.some(Boolean);
  return isAlternative ? oneOf(...conditions) : allOf(...conditions);
};

/**
 * Makes a field from the SensorDetails record of a sensor. read runs only when there is a record
 * and not before the field is asked for, which is why it may use WEAK, declared at the end.
 */
const detail =
  (read: (details: SensorDetails) => unknown): FieldAnswer =>
  (device, _, context) => {
    const details = readRecord<SensorDetails>(context.database(device), "SensorDetails", String(device.id));
    return details && read(details);
  };

/** Names the level of a reading. Levels go up, each from its lowest value. */
const levelOf =
  (readingType: number, levels: readonly (readonly [from: number, name: string])[]): FieldAnswer =>
  (device, _, context) => {
    const [reading] = context.query(
      sql`SELECT value FROM SensorZoneInstanceReading WHERE sensorZoneInstanceId = ${device.id ?? null}
        AND type = ${readingType}`,
      device,
    );
    // Takes the last level whose lowest value is reached, so the levels must be listed in rising
    // order. A battery at 30 passes 0, 5 and 25 but not 60 and is MEDIUM; a signal of -100 is
    // FAIR. A value below the first level has no name, and a sensor without a reading gives null.
    return reading ? levels.findLast(([from]) => Number(reading.value) >= from)?.[1] : null;
  };

/**
 * Doesn't look at active, so callers that must not touch a deleted sensor use workingDeviceOf.
 */
const deviceOf = (context: ServerContext, id: string | null | undefined): LocatedRow =>
  requireRow(context, SensorZoneInstance, "SensorDevice", id ?? "");

/** Refuses a sensor that somebody else has deleted meanwhile. */
export const workingDeviceOf = (context: ServerContext, id: string | null | undefined): LocatedRow => {
  const device = deviceOf(context, id);
  if (!device.active) throw new GraphQLError(SENSOR_NOT_ACTIVE);
  return device;
};

/** Finds a sensor by the number on its hardware. */
const findByNumber = (context: ServerContext, hardwareId: string): LocatedRow | undefined =>
  rowsWhere(
    context,
    "SensorDevice",
    (device) =>
      sql`${device}.active = 1 AND lower(ltrim(${device}.sensorId, '0')) = ${plainNumber(hardwareId)}`,
  )[0];

/**
 * Reads the sensor again after a change, because a row fetched earlier would still show the old
 * values, such as a name that was changed on the zone. There is no condition on active, as a
 * sensor that was just deleted is answered this way too.
 */
const payloadOf = (context: ServerContext, { id }: LocatedRow) => ({
  sensorDevice: rowsWhere(context, "SensorDevice", (device) => sql`${device}.id = ${id ?? null}`)[0],
});

export const sensorDeviceAnswers: Answers = {
  Query: {
    sensorDevices: (_, args, context) =>
      rowsWhere(context, "SensorDevice", (device) => sql`${device}.active = 1 AND ${isFound(device, args)}`),
    sensorDevice: rowById("SensorDevice"),
    sensorZones: (_, _args, context) => rowsWhere(context, "SensorZone", (zone) => sql`${zone}.active = 1`),
  },
  SensorDevice: {
    lastConfigureTimestamp: detail(({ configureTime }) => configureTime),
    batteryDrainVibration: detail(({ isShaken }) => isShaken),
    batteryDrainSignal: detail(({ climate }) => climate.signal < WEAK),
    batteryLevel: levelOf(BATTERY, [
      [0, "CRITICAL"],
      [5, "LOW"],
      [25, "MEDIUM"],
      [60, "HIGH"],
    ]),
    signalStrength: levelOf(RSSI, [
      [-200, "POOR"],
      [-105, "FAIR"],
      [-90, "GOOD"],
      [-70, "EXCELLENT"],
    ]),
    // Follows from the type alone, like the model: whatever isn't LORAWAN, even a missing type,
    // gets the second value.
    frequency: ({ type }) => (type === LORAWAN ? "915 MHz" : "2.4 GHz"),
    model: ({ type }) => (type === LORAWAN ? "KS-20" : "KS-10"),
    firmwareVersion: () => "1.4.2",
    // Matches the sensor's id and not its hardware number, so the history continues when the
    // hardware is replaced.
    historyItems: ({ id }, _, context) =>
      readRecords<SensorHistoryEntry>(context.database(), "SensorHistoryEntry")
        .filter(({ sensorId }) => sensorId === id)
        .map(({ time, hardwareId, ...entry }) => ({
          ...entry,
          isActive: true,
          userReadableId: hardwareId,
          createTimestamp: time,
        })),
  },
  Mutation: {
    connectSensor(input, context) {
      requireRight(context, ({ isSensorAdmin }) => isSensorAdmin);
      const item = requireRow(context, ItemTemplate, "ItemTemplate", input.itemTemplateId);
      const zone = requireRow(context, SensorZone, "SensorZone", input.sensorZoneId);
      // The link is stored on the item template; the zone itself stays unchanged.
      const changes = { sensorZoneId: zone.id ?? null, updateTime: nowIn(context) };
      return { itemTemplate: changeRow(context, ItemTemplate, item, changes) };
    },
    /** A number that is known already means the same sensor, with a new name or template. */
    createSensorDevices({ sensorDevices }, context) {
      requireDeviceRight(context);
      // Entries are handled in the order of the list, each one checked and installed before the
      // next is looked at.
      const installed = sensorDevices.map(
        ({ devEUI, locationId, name, sensorTemplateId, useTemplateDefaults }) => {
          if (!devEUI) throw new GraphQLError("devEUI is required");
          if (parseEitherId(locationId) !== context.locationId)
            throw new GraphQLError("You must belong to the location");
          // Leading zeros and capitals of the stored number don't count: 00AB1 is compared as ab1.
          // A number in use here skips the two checks below and reaches installSensor with its
          // row; a new one passes null.
          const known = findByNumber(context, devEUI);
          if (!known && isSoldToOthers(devEUI)) throw new GraphQLError("Sensor belongs to another company");
          if (!known && !isSensor(devEUI)) throw new GraphQLError("SensorConfiguration was not found");
          const templateId = parseEitherId(sensorTemplateId);
          return installSensor(context, known ?? null, {
            hardwareId: devEUI.trim(),
            name,
            templateId,
            withRules: useTemplateDefaults ?? false,
          });
        },
      );
      return { sensorDevices: installed.map((row) => payloadOf(context, row).sensorDevice) };
    },
    nameSensorDevice({ sensorDeviceId, name }, context) {
      requireRight(context, ({ sensorsPermissions }) => sensorsPermissions.renameDevices);
      const device = workingDeviceOf(context, sensorDeviceId);
      // The name belongs to the zone, so that row is needed. A sensor without a zone asks for id =
      // NULL, which finds nothing and is refused below.
      const zone = context
        .database()
        .query("SELECT * FROM SensorZone WHERE id = ?", device.sensorZoneId ?? null)[0];
      if (!zone) throw new GraphQLError("The sensor has no place");
      changeRow(context, SensorZone, zone, { name, updateTime: nowIn(context) });
      return payloadOf(context, device);
    },
    replaceSensorDeviceHardware({ sensorDeviceId, hardwareId, allowAssignedHardware }, context) {
      requireDeviceRight(context);
      const device = workingDeviceOf(context, sensorDeviceId);
      // The plain form is used for the search and the history, so the spelling that was typed in
      // makes no difference.
      const number = plainNumber(hardwareId ?? "");
      const other = number ? findByNumber(context, number) : undefined;
      if (!other && !isSensor(number)) throw new GraphQLError("Could not find the sensor in the system");
      // The sensor already has this hardware: nothing is written, and the history gets no entry.
      if (other?.id === device.id) return payloadOf(context, device);
      // Having a zone is what counts as assigned. Taking such hardware needs the caller's explicit
      // consent, since it changes the other sensor as well.
      if (other?.sensorZoneId && !allowAssignedHardware)
        throw new GraphQLError(`The hardware is assigned to: ${String(other.sensorName)} See its page`);
      // Both rows lose their last read time, because it came from the hardware they had before.
      const times = { updateTime: nowIn(context), lastReadTime: null };
      // The two sensors exchange their hardware, unless the other one was only heard nearby.
      if (other?.sensorZoneId) {
        // With number 11 here and 22 on the other sensor, the other one gets 11 and this type now,
        // and this one gets 22 and the other type further down.
        const { sensorId = null, type = null } = device;
        changeRow(context, SensorZoneInstance, other, { ...times, sensorId, type });
      } else {
        // The nearby row becomes inactive, so that a search by number, which asks for active rows,
        // finds just the sensor that takes the hardware over. leaveNearby comes before the device
        // gets its new number.
        if (other) changeRow(context, SensorZoneInstance, other, { ...times, active: 0 });
        leaveNearby(context, device);
      }
      // Relies on the row as it was fetched: changeRow must not alter the object passed to it, or
      // an exchange would give the device its own number back. The stored spelling is preferred to
      // the plain one.
      const sensorId = String(other?.sensorId ?? number);
      addHardware(context, sensorId);
      changeRow(context, SensorZoneInstance, device, { ...times, sensorId, type: other?.type ?? LORAWAN });
      addToHistory(context, device, "REPLACE_HARDWARE", number);
      return payloadOf(context, device);
    },
    deactivateSensorZone({ sensorDeviceId }, context) {
      requireDeviceRight(context);
      const device = deviceOf(context, sensorDeviceId);
      const zone = context
        .database()
        .query("SELECT * FROM SensorZone WHERE id = ?", device.sensorZoneId ?? null)[0];
      const changes = { active: 0, updateTime: nowIn(context) };
      // A sensor without a zone can still be deleted, so a missing zone is skipped here rather
      // than refused.
      if (zone) changeRow(context, SensorZone, zone, changes);
      addToHistory(context, device, "DEACTIVATE_SENSOR", String(device.sensorId));
      leaveNearby(context, device);
      const deleted = changeRow(context, SensorZoneInstance, device, changes);
      // Runs last, when both the zone and the sensor are already inactive, so that it sees the
      // state after the removal.
      endOrphanedAlerts(new RowChanges(context.database()));
      return payloadOf(context, deleted);
    },
    updateSensorDeviceSimulation({ id, simulation, simulationSensitivity }, context) {
      // Needs the right to edit alerts, not the one for devices that the mutations for hardware
      // ask for.
      requireRight(context, ({ sensorsPermissions }) => sensorsPermissions.editAlerts);
      const changes = { simulation, simulationSensitivity, updateTime: nowIn(context) };
      return payloadOf(
        context,
        changeRow(context, SensorZoneInstance, workingDeviceOf(context, id), changes),
      );
    },
  },
};

/** Below this signal a sensor has to send so hard that its battery empties early. */
const WEAK = -110;

/*
 * Answers the GraphQL fields for sensors, gateways, zones and their alerts, and carries out the
 * mutations on them. Devices, hubs and zones are read with rowsWhere and its mapping, while alerts
 * go through eventsWhere straight to the ScenarioEvent table, newest first. An alert points to a
 * zone and not to a device, so the way between the two leads through sensorZoneId in both
 * directions. Each mutation checks a right before it reads or changes a row, and answers with the
 * row that changeRow or addRow returns.
 */
import { GraphQLError } from "graphql";
import { ItemTemplate, SensorHub, SensorZone } from "../../app/database/entities";
import { parseGlobalId } from "../../app/graphql/execution/ids";
import { allOf, oneOf, raw, type Sql, sql } from "../../app/graphql/execution/sql";
import type { Arguments } from "../../app/graphql/schema/inputs";
import { randomId } from "../connection/secrets";
import { addRow, changeRow, requireRow } from "./changes";
import { pageOf } from "./connections";
import { type Answers, type FieldAnswer, type LocatedRow, nowIn, type ServerContext } from "./context";
import { requireRight } from "./rights";
import { rowById, rowNamedBy, rowsWhere } from "./rows";

const isFound = (device: Sql, { filter }: Arguments["Query"]["sensorDevices"]): Sql => {
  const { operator, lastReadTimeAfter, includeUnnamedSensorDevices } = filter?.logicalFilter ?? {};
  // The first test is against null, so a lastReadTimeAfter of 0 still sets a condition. Unnamed
  // devices are left out only on an explicit false; a missing flag keeps them.
  const conditions = [
    lastReadTimeAfter != null && sql`${device}.lastReadTime > ${lastReadTimeAfter}`,
    includeUnnamedSensorDevices === false && sql`${device}.sensorName IS NOT NULL`,
  ];
  // OR counts only when a condition is set. With OR and an empty filter, both entries are false
  // and the answer goes through allOf, as it does without a filter.
  const isAlternative = operator === "OR" && conditions.some(Boolean);
  return isAlternative ? oneOf(...conditions) : allOf(...conditions);
};

/** Devices hear of open alerts only, so the mapping leaves the others out. */
const eventsWhere = (context: ServerContext, where: Sql, from?: LocatedRow) =>
  context.query(sql`SELECT * FROM ScenarioEvent WHERE ${where} ORDER BY startTime DESC`, from);

/**
 * Links a parent row to its alerts: ownKey is a column of the parent, eventKey one of
 * ScenarioEvent. eventKey enters the SQL as raw text, so callers pass a fixed column name. Without
 * isCurrent, ended alerts are listed too.
 */
const eventsOf =
  (ownKey: string, eventKey: string): FieldAnswer<Arguments["SensorHub"]["scenarioEvents"]> =>
  (source, { filter }, context) =>
    eventsWhere(
      context,
      allOf(sql`${raw(eventKey)} = ${source[ownKey] ?? null}`, filter?.isCurrent && sql`endTime IS NULL`),
      source,
    );

const hubOf = (context: ServerContext, id: string) => requireRow(context, SensorHub, "SensorHub", id);

export const sensorAnswers: Answers = {
  Query: {
    sensorDevices: (_, args, context) =>
      rowsWhere(context, "SensorDevice", (device) => isFound(device, args)),
    sensorDevice: rowById("SensorDevice"),
    sensorHubs: (_, _args, context) => rowsWhere(context, "SensorHub", () => sql`1`),
    sensorHub: rowById("SensorHub"),
    sensorZones: (_, _args, context) => rowsWhere(context, "SensorZone", (zone) => sql`${zone}.active = 1`),
    scenarioEvent: (_, { id }, context) => eventsWhere(context, sql`id = ${parseGlobalId(id)}`)[0] ?? null,
    allScenarioEvents: (_, args, context) => {
      const deviceId = args.filter?.sensorDevice;
      // Turns the device into its zone first, since alerts carry no device id. For an unknown
      // device the subquery gives NULL, and a comparison with NULL matches no alert.
      const isOfDevice = sql`sensorZoneId = (SELECT sensorZoneId FROM SensorZoneInstance WHERE id = ${parseGlobalId(deviceId)})`;
      return pageOf(eventsWhere(context, deviceId ? isOfDevice : sql`1`), args);
    },
  },
  SensorDevice: { scenarioEvents: eventsOf("sensorZoneId", "sensorZoneId") },
  SensorHub: { scenarioEvents: eventsOf("id", "sensorHubId") },
  ScenarioEvent: {
    scenario: rowNamedBy("Scenario", "scenarioId"),
    sensorHub: rowNamedBy("SensorHub", "sensorHubId"),
    company: rowNamedBy("Company", "companyId"),
    location: rowNamedBy("Location", "locationId"),
    sensorDevice: (event, _, context) => {
      // An alert without a zone compares with NULL, which matches no row, so the field becomes
      // null.
      const isThere = (device: Sql) => sql`${device}.sensorZoneId = ${event.sensorZoneId ?? null}`;
      return rowsWhere(context, "SensorDevice", isThere, event)[0] ?? null;
    },
    condition: (event, _, context) => {
      const isItsRule = (condition: Sql) => sql`${condition}.scenarioId = ${event.scenarioId ?? null}`;
      return rowsWhere(context, "ScenarioCondition", isItsRule, event)[0] ?? null;
    },
  },
  Mutation: {
    connectSensor(input, context) {
      requireRight(context, ({ isSensorAdmin }) => isSensorAdmin);
      const item = requireRow(context, ItemTemplate, "ItemTemplate", input.itemTemplateId);
      const zone = requireRow(context, SensorZone, "SensorZone", input.sensorZoneId);
      const changes = { sensorZoneId: zone.id ?? null, updateTime: nowIn(context) };
      return { itemTemplate: changeRow(context, ItemTemplate, item, changes) };
    },
    /** A known address is the same gateway set up again. */
    configureSensorHub({ macAddress, name = null }, context) {
      requireRight(context, ({ sensorsPermissions }) => sensorsPermissions.addOrReplaceDevices);
      if (!macAddress) throw new GraphQLError("A gateway has an address");
      // The address decides between the two paths below: a match keeps its id and createTime,
      // anything else becomes a new row at the location of the context.
      const [known] = rowsWhere(context, "SensorHub", (hub) => sql`${hub}.macAddress = ${macAddress}`);
      const { companyId, locationId } = context;
      const time = nowIn(context);
      // These values apply to new and known gateways alike. A name that is left out has become
      // null by now, so it also clears the name of a known gateway.
      const changes = { name, active: 1, updateTime: time, lastConfigureTime: time, authTime: null };
      return {
        sensorHub: known
          ? changeRow(context, SensorHub, known, changes)
          : addRow(context, SensorHub, {
              ...changes,
              id: randomId(),
              macAddress,
              companyId,
              locationId,
              createTime: time,
            }),
      };
    },
    deactivateSensorHub({ sensorHubId }, context) {
      requireRight(context, ({ sensorsPermissions }) => sensorsPermissions.addOrReplaceDevices);
      // The row stays, but gives up its address. If the same gateway is configured again, the
      // lookup by address doesn't find this row.
      const changes = { active: 0, macAddress: null, updateTime: nowIn(context) };
      return { sensorHub: changeRow(context, SensorHub, hubOf(context, sensorHubId), changes) };
    },
    updateSensorHubName({ id, name }, context) {
      requireRight(context, ({ sensorsPermissions }) => sensorsPermissions.renameDevices);
      return { sensorHub: changeRow(context, SensorHub, hubOf(context, id), { name }) };
    },
  },
};

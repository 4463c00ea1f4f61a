/*
 * Answers the queries for alerts and the fields of a single alert. The data comes from two places:
 * the ScenarioEvent row, read with SQL, and an AlertDetails record under the same id, which holds
 * the readings and who was told. Lists are read whole, newest first, and cut into pages
 * afterwards.
 */
import { toGlobalId } from "../../../app/core/globalId";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import { allOf, raw, type Sql, sql } from "../../../app/graphql/execution/sql";
import type { Arguments } from "../../../app/graphql/schema/inputs";
import { readRecord } from "../../data/records";
import type { AlertDetails } from "../../data/sensors";
import { pageOf } from "../connections";
import { type Answers, type FieldAnswer, type LocatedRow, nowIn, type ServerContext } from "../context";
import { rowNamedBy, rowsWhere } from "../rows";

/** Reads the table itself: the mapping leaves out alerts that have ended, which devices don't have. */
const eventsWhere = (context: ServerContext, where: Sql, from?: LocatedRow) =>
  context.query(sql`SELECT * FROM ScenarioEvent WHERE ${where} ORDER BY startTime DESC`, from);

/**
 * The parent row goes along as the last argument, so the query gets the row it is asked for as
 * well as the key to match.
 */
const eventsOf =
  (ownKey: string, eventKey: string): FieldAnswer<Arguments["SensorHub"]["scenarioEvents"]> =>
  (source, { filter }, context) =>
    eventsWhere(
      context,
      allOf(sql`${raw(eventKey)} = ${source[ownKey] ?? null}`, filter?.isCurrent && sql`endTime IS NULL`),
      source,
    );

/**
 * Reads one field of the details record, in the database that belongs to the event. An alert
 * without such a record gives undefined instead of an error. The list told is excluded here
 * because notifications has to reshape it.
 */
const detail =
  (name: Exclude<keyof AlertDetails, "id" | "told">): FieldAnswer =>
  (event, _, context) =>
    readRecord<AlertDetails>(context.database(event), "AlertDetails", String(event.id))?.[name];

export const alertAnswers: Answers = {
  Query: {
    scenarioEvent: (_, { id }, context) => eventsWhere(context, sql`id = ${parseGlobalId(id)}`)[0] ?? null,
    allScenarioEvents: (_, args, context) => {
      const deviceId = args.filter?.sensorDevice;
      // Alerts know their zone but not their device, so the device id is exchanged for its zone
      // within the query.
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
      const isThere = (device: Sql) => sql`${device}.sensorZoneId = ${event.sensorZoneId ?? null}`;
      return rowsWhere(context, "SensorDevice", isThere, event)[0] ?? null;
    },
    condition: (event, _, context) => {
      const isItsRule = (condition: Sql) => sql`${condition}.scenarioId = ${event.scenarioId ?? null}`;
      return rowsWhere(context, "ScenarioCondition", isItsRule, event)[0] ?? null;
    },
    alertType: detail("alertType"),
    readingType: detail("readingType"),
    behavior: detail("behavior"),
    reading: detail("reading"),
    secondReading: detail("secondReading"),
    value: detail("value"),
    // An open alert is measured up to now, so its duration grows with each request. A start of 100
    // and an end of 160 give 60; without an end, at time 130, the answer is 30.
    duration: ({ startTime, endTime }, _, context) => Number(endTime ?? nowIn(context)) - Number(startTime),
    isInternalSystemAlert: ({ serverStopped }) => Boolean(serverStopped),
    // Without a details record the list is empty, not null. personId is passed on because the
    // person field of each notification looks its row up by it.
    notifications: (event, _, context) =>
      readRecord<AlertDetails>(context.database(event), "AlertDetails", String(event.id))?.told.map(
        ({ id, method, personId }) => ({
          id: toGlobalId("ScenarioEventNotification", id),
          method,
          personId,
        }),
      ) ?? [],
  },
  ScenarioEventNotification: { person: rowNamedBy("Person", "personId") },
};

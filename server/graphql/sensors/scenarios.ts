/*
 * Answers for the rules that raise alerts, and the functions that add and end them. A rule is
 * spread over three places: the Scenario row, an active ScenarioCondition row with the limits, and
 * a ScenarioDetails record with the rest, found by the rule's id. Fields of a rule are therefore
 * looked up in the condition or the details when they are asked for. Changes also set updateTime
 * on the Scenario row where the rule is edited or ended, and ending a rule ends its open alerts
 * first.
 */
import { GraphQLError } from "graphql";
import { Scenario, ScenarioCondition, ScenarioEvent } from "../../../app/database/entities";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import { allOf, sql } from "../../../app/graphql/execution/sql";
import { randomId } from "../../connection/secrets";
import { readRecord, writeRecord } from "../../data/records";
import type { ScenarioDetails } from "../../data/sensors";
import type { Row } from "../../data/tables";
import { addRow, changeRow, findRow, requireRow } from "../changes";
import { type Answers, type FieldAnswer, type LocatedRow, nowIn, type ServerContext } from "../context";
import { requireRight } from "../rights";
import { rowsWhere } from "../rows";

/**
 * A rule without a record gets these defaults, which are not stored by reading them. Here
 * sensorIds of null means that the rule watches all sensors, while an empty list means none.
 */
const detailsOf = (context: ServerContext, scenario: LocatedRow): ScenarioDetails => {
  const id = String(scenario.id);
  return (
    readRecord<ScenarioDetails>(context.database(scenario), "ScenarioDetails", id) ?? {
      id,
      alertType: "ALERT",
      conditionType: "CONTINUOUS",
      window: null,
      windowInterval: null,
      isSettingsAlert: false,
      isSystemAlert: false,
      immutable: [],
      listTemplateIds: [],
      sensorIds: null,
    }
  );
};

/**
 * Makes an answer for one field of the details. Each field reads the record anew, so it shows
 * changes made earlier in the same request.
 */
const detail =
  (name: keyof ScenarioDetails): FieldAnswer =>
  (scenario, _, context) =>
    detailsOf(context, scenario)[name];

/**
 * If several conditions are active, the oldest is used, both for reading and for updating. Without
 * one the result is undefined.
 */
const conditionOf = (context: ServerContext, { id }: LocatedRow) =>
  context.query(
    sql`SELECT * FROM ScenarioCondition WHERE scenarioId = ${id ?? null} AND active = 1 ORDER BY createTime`,
  )[0];

const condition =
  (column: string): FieldAnswer =>
  (scenario, _, context) =>
    conditionOf(context, scenario)?.[column];

/** The rules of a sensor, those of the system included. */
export const scenariosOf = (context: ServerContext, sensorId: string): readonly LocatedRow[] =>
  rowsWhere(context, "Scenario", (scenario) => sql`${scenario}.active = 1`).filter((scenario) => {
    const { sensorIds } = detailsOf(context, scenario);
    return sensorIds === null || sensorIds.includes(sensorId);
  });

/**
 * The order of the ids is not kept, since the list only serves as a condition, and an id without a
 * row is left out.
 */
const namedRows = (context: ServerContext, typeName: string, ids: readonly string[]) =>
  rowsWhere(
    context,
    typeName,
    (row) => sql`${row}.id IN (SELECT value FROM json_each(${JSON.stringify(ids)}))`,
  );

const requireAlertRight = (context: ServerContext) =>
  requireRight(context, ({ sensorsPermissions }) => sensorsPermissions.editAlerts);

const scenarioOf = (context: ServerContext, id: string) => requireRow(context, Scenario, "Scenario", id);

/**
 * Creates the row, its condition and its details together. It checks no right, so callers must do
 * that.
 */
export function addScenario(
  context: ServerContext,
  { name, ...condition }: Row & { readonly name: string },
  details: Partial<ScenarioDetails>,
): LocatedRow {
  const time = nowIn(context);
  const times = { createTime: time, updateTime: time };
  const { companyId, locationId } = context;
  const scenario = addRow(context, Scenario, { id: randomId(), name, companyId, locationId, ...times });
  // Values of the caller may replace the default for immutable, but not the times, which come
  // last.
  addRow(context, ScenarioCondition, {
    id: randomId(),
    scenarioId: scenario.id ?? null,
    companyId,
    immutable: 0,
    ...condition,
    ...times,
  });
  // The empty list must stand after the defaults: their null would make a new rule watch all
  // sensors. Callers can still pass their own sensorIds, even null, but not another id.
  writeRecord(context.database(), "ScenarioDetails", {
    ...detailsOf(context, scenario),
    sensorIds: [],
    ...details,
    id: String(scenario.id),
  });
  return scenario;
}

/** Ends the open alerts of one sensor, or without one of all that the rule watches. */
export function endAlerts(context: ServerContext, scenario: LocatedRow, sensor?: LocatedRow): void {
  const time = nowIn(context);
  // Without a sensor the second part is undefined and does not narrow the search. A sensor without
  // a zone compares with NULL, which matches nothing in SQL, so no alerts are ended for it.
  const isOpen = allOf(
    sql`scenarioId = ${scenario.id ?? null} AND endTime IS NULL`,
    sensor && sql`sensorZoneId = ${sensor.sensorZoneId ?? null}`,
  );
  for (const event of context.query(sql`SELECT * FROM ScenarioEvent WHERE ${isOpen}`))
    changeRow(context, ScenarioEvent, event, { endTime: time, endedTime: time, updateTime: time });
}

/**
 * Does not look at isSystemAlert: the refusal to delete rules of the system stands in
 * deactivateScenario.
 */
export function endScenario(context: ServerContext, scenario: LocatedRow): LocatedRow {
  endAlerts(context, scenario);
  // The rule is kept as inactive, so scenariosOf no longer returns it while its past alerts can
  // still refer to it.
  return changeRow(context, Scenario, scenario, { active: 0, updateTime: nowIn(context) });
}

/**
 * The columns of ScenarioCondition that a request may set. Other fields of the input never reach
 * the condition row.
 */
const CONDITION = [
  "behavior",
  "duration",
  "durationInterval",
  "reading",
  "readingType",
  "secondReading",
  "unit",
] as const;

/** The fields that a request has. What it leaves out stays as it is. */
const given = <Name extends string>(
  names: readonly Name[],
  input: Readonly<Partial<Record<Name, unknown>>>,
) => Object.fromEntries(names.filter((name) => input[name] !== undefined).map((name) => [name, input[name]]));

export const scenarioAnswers: Answers = {
  SensorDevice: { scenarios: (device, _, context) => scenariosOf(context, String(device.id)) },
  Scenario: {
    alertType: detail("alertType"),
    conditionType: detail("conditionType"),
    window: detail("window"),
    windowInterval: detail("windowInterval"),
    isSettingsAlert: detail("isSettingsAlert"),
    isSystemAlert: detail("isSystemAlert"),
    immutable: detail("immutable"),
    behavior: condition("behavior"),
    reading: condition("reading"),
    secondReading: condition("secondReading"),
    unit: condition("unit"),
    duration: condition("duration"),
    durationInterval: condition("durationInterval"),
    listTemplates: (scenario, _, context) =>
      namedRows(context, "ListTemplate", detailsOf(context, scenario).listTemplateIds),
    // A rule that watches all sensors has null here and so lists none by name.
    sensorDevices: (scenario, _, context) =>
      namedRows(context, "SensorDevice", detailsOf(context, scenario).sensorIds ?? []),
  },
  Mutation: {
    createScenario({ name, alertType, isSettingsAlert, ...input }, context) {
      requireAlertRight(context);
      // Only undefined counts as left out. A null is passed on, so a request can empty a column
      // such as secondReading.
      const values = given(CONDITION, input) as Row;
      const details = { alertType, isSettingsAlert: isSettingsAlert ?? false };
      return { scenario: addScenario(context, { name, ...values }, details) };
    },
    addSensorDeviceToScenario({ scenarioId, sensorDeviceId }, context) {
      requireAlertRight(context);
      const scenario = scenarioOf(context, scenarioId);
      const sensorId = parseGlobalId(sensorDeviceId) ?? "";
      const details = detailsOf(context, scenario);
      // Null already covers all sensors, and turning it into a list would narrow the rule to one.
      // A sensor that is listed is not added twice, so repeating the request changes nothing.
      if (details.sensorIds && !details.sensorIds.includes(sensorId))
        writeRecord(context.database(), "ScenarioDetails", {
          ...details,
          sensorIds: [...details.sensorIds, sensorId],
        });
      return { scenario };
    },
    updateScenario({ id, listTemplateIds, ...input }, context) {
      requireAlertRight(context);
      const scenario = scenarioOf(context, id);
      const details = detailsOf(context, scenario);
      // Stands before the writes, so a deleted rule is left wholly unchanged.
      if (scenario.active !== 1) throw new GraphQLError("The rule was deleted");
      const current = conditionOf(context, scenario);
      // A rule without an active condition gets none here; its details are still updated.
      if (current)
        changeRow(context, ScenarioCondition, current, {
          ...(given(CONDITION, input) as Row),
          updateTime: nowIn(context),
        });
      // Later parts win over the stored details. An empty listTemplateIds clears the list, while
      // null or a missing one keeps it, and sensorIds cannot be changed this way.
      writeRecord(context.database(), "ScenarioDetails", {
        ...details,
        ...given(["alertType", "conditionType", "window", "windowInterval"], input),
        ...(listTemplateIds && { listTemplateIds: listTemplateIds.map((one) => parseGlobalId(one) ?? "") }),
      });
      // The row itself has no new values, but its updateTime shows that the condition or details
      // changed.
      return { scenario: changeRow(context, Scenario, scenario, { updateTime: nowIn(context) }) };
    },
    deactivateScenario({ id }, context) {
      requireAlertRight(context);
      const scenario = scenarioOf(context, id);
      // Checked before anything is ended, so a refused request leaves the open alerts as they are.
      if (detailsOf(context, scenario).isSystemAlert)
        throw new GraphQLError("A rule of the system cannot be deleted");
      return { scenario: endScenario(context, findRow(context, Scenario, scenario)) };
    },
  },
};

/*
 * Keeps who is told about the alerts of a rule, and how. Notifications are records tied to a rule
 * by scenarioId. Creating and updating share one write function, which merges the request over
 * what is stored and then marks the rule as changed; deleting marks it as well. Records hold plain
 * ids, while answers carry global ids, so ids are translated on the way in and out.
 */
import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { Scenario } from "../../../app/database/entities";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import { sql } from "../../../app/graphql/execution/sql";
import { randomId } from "../../connection/secrets";
import { readRecord, readRecords, removeRecord, writeRecord } from "../../data/records";
import type { ScenarioNotification } from "../../data/sensors";
import { changeRow, findRow, requireRow } from "../changes";
import { type Answers, type LocatedRow, nowIn, rowOf, type ServerContext } from "../context";
import { requireRight } from "../rights";
import { rowsWhere } from "../rows";

const TYPE = "ScenarioNotification";

/**
 * The yes-or-no fields, named once: both the type of the input and the merge in write follow this
 * list, so a name added here is accepted and stored. The check against ScenarioNotification
 * refuses names that the record lacks.
 */
const SETTINGS = [
  "enablePushNotification",
  "enableEmailNotification",
  "enableSMSNotification",
  "notifyCompanyAdmins",
  "notifyContentGroupAdmins",
  "notifyLocationAdmins",
  "notifyOnEventStart",
  "notifyOnEventEnd",
  "sendReminder",
] as const satisfies readonly (keyof ScenarioNotification)[];

type Input = Readonly<Partial<Record<(typeof SETTINGS)[number], boolean | null>>> & {
  readonly reminderInterval?: number | null;
  readonly reminderUnit?: ScenarioNotification["reminderUnit"];
  readonly roleIds?: readonly string[] | null;
};

/**
 * The order matters: the global id comes last and replaces the plain id of the record. The
 * location's fields come first, so the answer can be treated like a row of that location.
 */
const show = (context: ServerContext, record: ScenarioNotification): LocatedRow =>
  ({ ...rowOf(context.locationId), ...record, id: toGlobalId(TYPE, record.id) }) as unknown as LocatedRow;

const requireAlertRight = (context: ServerContext) =>
  requireRight(context, ({ sensorsPermissions }) => sensorsPermissions.editAlerts);

/**
 * Throws rather than returning nothing, so callers can use the record without a check.
 */
function requireNotification(context: ServerContext, globalId: string): ScenarioNotification {
  const record = readRecord<ScenarioNotification>(context.database(), TYPE, parseGlobalId(globalId) ?? "");
  if (!record) throw new GraphQLError("There is no such notification");
  return record;
}

/** Marks the rule itself as changed: devices hear of that, and then ask again who is told by it. */
const noteChange = (context: ServerContext, { scenarioId }: Pick<ScenarioNotification, "scenarioId">) =>
  changeRow(context, Scenario, findRow(context, Scenario, { id: scenarioId }), {
    updateTime: nowIn(context),
  });

/** Fields that the request leaves out keep their values. */
function write(
  context: ServerContext,
  current: Pick<ScenarioNotification, "id" | "scenarioId">,
  input: Input,
) {
  const before = current as Partial<ScenarioNotification>;
  // Null counts as left out, but false does not: with true stored, null keeps true and false turns
  // it off. A new notification has nothing stored, so what is not given becomes false.
  const settings = Object.fromEntries(SETTINGS.map((name) => [name, input[name] ?? before[name] ?? false]));
  // An empty list of roles replaces the stored one, while null or a missing list keeps it. The
  // reminder fields likewise keep their values on null.
  const record = {
    ...current,
    ...settings,
    isActive: true,
    reminderInterval: input.reminderInterval ?? before.reminderInterval ?? null,
    reminderUnit: input.reminderUnit ?? before.reminderUnit ?? null,
    roleIds: input.roleIds?.map((id) => parseGlobalId(id) ?? "") ?? before.roleIds ?? [],
  } as ScenarioNotification;
  writeRecord(context.database(), TYPE, record);
  noteChange(context, record);
  return { scenarioNotification: show(context, record) };
}

/**
 * Checks no right itself, so callers must do that first. The new id means that nothing stored is
 * merged in.
 */
export const addNotification = (context: ServerContext, scenario: LocatedRow, input: Input) =>
  write(context, { id: randomId(), scenarioId: String(scenario.id) }, input);

export const notificationAnswers: Answers = {
  Scenario: {
    // Reads from the database that belongs to the rule, which need not be the one the context
    // gives by default.
    notifications: (scenario, _, context) =>
      readRecords<ScenarioNotification>(context.database(scenario), TYPE)
        .filter(({ scenarioId }) => scenarioId === scenario.id)
        .map((record) => show(context, record)),
  },
  ScenarioNotification: {
    // The ids travel as one JSON text that SQLite unpacks, so one parameter serves a list of any
    // length, and an empty list finds no roles.
    roles: ({ roleIds }, _, context) =>
      rowsWhere(
        context,
        "Role",
        (role) => sql`${role}.id IN (SELECT value FROM json_each(${JSON.stringify(roleIds ?? [])}))`,
      ),
  },
  Mutation: {
    createScenarioNotification({ scenarioId, ...input }, context) {
      requireAlertRight(context);
      return addNotification(context, requireRow(context, Scenario, "Scenario", scenarioId), input);
    },
    updateScenarioNotification({ id, ...input }, context) {
      requireAlertRight(context);
      return write(context, requireNotification(context, id), input);
    },
    deleteScenarioNotification({ id }, context) {
      requireAlertRight(context);
      const record = requireNotification(context, id);
      removeRecord(context.database(), TYPE, record.id);
      // The record read before the removal still supplies the rule to mark and the answer to send.
      noteChange(context, record);
      return { scenarioNotification: show(context, record) };
    },
  },
};

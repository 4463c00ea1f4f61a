/*
 * Swaps the alert rules of a sensor for those of its template while the same roles go on being
 * told. The sensor first leaves its old rules, which are collected on the way. The recipients are
 * then read from the notifications of those rules, before the new rules get notifications of their
 * own.
 */
import { toGlobalId } from "../../../app/core/globalId";
import { readRecord, readRecords, writeRecord } from "../../data/records";
import type { ScenarioDetails, ScenarioNotification, SensorTemplate } from "../../data/sensors";
import type { LocatedRow, ServerContext } from "../context";
import { addNotification } from "./notifications";
import { addScenario, endAlerts, endScenario, scenariosOf } from "./scenarios";

/**
 * Each name is both a field read from stored notifications and the key set on a new one.
 */
const WAYS = ["enablePushNotification", "enableEmailNotification", "enableSMSNotification"] as const;

/**
 * The roles that the replaced rules told, for each way of telling. For a sensor without rules, those that the other
 * sensors' rules tell.
 */
function findRecipients(context: ServerContext, replaced: readonly LocatedRow[]) {
  const all = readRecords<ScenarioNotification>(context.database(), "ScenarioNotification");
  const own = all.filter(({ scenarioId }) => replaced.some(({ id }) => id === scenarioId));
  // Replaced rules that had no notifications count like no rules at all.
  const models = own.length > 0 ? own : all;
  return WAYS.map((way) => {
    // A role that several rules tell in the same way is listed once.
    const roleIds = new Set(models.filter((model) => model[way]).flatMap((model) => model.roleIds));
    return { way, roleIds: [...roleIds].map((id) => toGlobalId("Role", id)) };
  });
}

/** Replaces the sensor's rules by those of its template. Rules that other sensors share go on for them. */
export function giveTemplateRules(
  context: ServerContext,
  sensor: LocatedRow,
  { name, conditions }: SensorTemplate,
): void {
  const sensorId = String(sensor.id);
  const replaced: LocatedRow[] = [];
  for (const scenario of scenariosOf(context, sensorId)) {
    const details = readRecord<ScenarioDetails>(context.database(), "ScenarioDetails", String(scenario.id));
    // A rule without a list of sensors is neither ended nor used for finding recipients.
    if (!details?.sensorIds) continue;
    replaced.push(scenario);
    // For sensor "a", a rule for ["a", "b"] keeps ["b"] and only the alerts of "a" end. A rule for
    // ["a"] is left with nobody and ends altogether.
    const others = details.sensorIds.filter((id) => id !== sensorId);
    writeRecord(context.database(), "ScenarioDetails", { ...details, sensorIds: others });
    if (others.length === 0) endScenario(context, scenario);
    else endAlerts(context, scenario, sensor);
  }
  const recipients = findRecipients(context, replaced);
  for (const condition of conditions) {
    const scenario = addScenario(
      context,
      { name, ...condition, unit: "F", durationInterval: "MINUTES" },
      { sensorIds: [sensorId], isSettingsAlert: true },
    );
    // Two conditions make six notifications, one for each way and condition.
    for (const { way, roleIds } of recipients)
      addNotification(context, scenario, {
        [way]: true,
        notifyOnEventStart: true,
        notifyOnEventEnd: true,
        reminderInterval: condition.duration,
        reminderUnit: "MINUTES",
        roleIds,
      });
  }
}

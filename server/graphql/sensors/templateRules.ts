import { readRecord, writeRecord } from "../../data/records";
import type { ScenarioDetails, SensorTemplate } from "../../data/sensors";
import type { ServerContext } from "../context";
import { addScenario, endScenario, scenariosOf } from "./scenarios";

/** In place of those that the sensor had. Rules that other sensors share go on for them. */
export function giveTemplateRules(
  context: ServerContext,
  sensorId: string,
  { name, conditions }: SensorTemplate,
): void {
  for (const scenario of scenariosOf(context, sensorId)) {
    const details = readRecord<ScenarioDetails>(context.database(), "ScenarioDetails", String(scenario.id));
    if (!details?.sensorIds) continue;
    const others = details.sensorIds.filter((id) => id !== sensorId);
    writeRecord(context.database(), "ScenarioDetails", { ...details, sensorIds: others });
    if (others.length === 0) endScenario(context, scenario);
  }
  for (const condition of conditions)
    addScenario(
      context,
      { name, ...condition, unit: "F", durationInterval: "MINUTES" },
      { sensorIds: [sensorId], isSettingsAlert: true },
    );
}

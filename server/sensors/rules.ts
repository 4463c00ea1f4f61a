import { enums } from "../../app/graphql/types/enums";
import type { LocationDatabase } from "../data/locationDatabase";
import { readRecord } from "../data/records";
import type { ScenarioDetails } from "../data/sensors";
import type { Row } from "../data/tables";

/** How often sensors report, in seconds. */
export const INTERVAL = 15 * 60;

const numberOrNull = (value: Row[string] | undefined): number | null =>
  value == null ? null : Number(value);

/** All rules in force, each with its condition. */
export const readRules = (database: LocationDatabase) =>
  database
    .query(
      `SELECT condition.*, scenario.name FROM Scenario scenario
       JOIN ScenarioCondition condition ON condition.scenarioId = scenario.id AND condition.active = 1
       WHERE scenario.active = 1`,
    )
    .flatMap((row) => {
      const details = readRecord<ScenarioDetails>(database, "ScenarioDetails", String(row.scenarioId));
      return details
        ? {
            ...details,
            readingType: Number(row.readingType),
            behavior: row.behavior === null ? null : String(row.behavior),
            reading: numberOrNull(row.reading),
            secondReading: numberOrNull(row.secondReading),
            duration: Number(row.duration),
          }
        : [];
    });
export type Rule = ReturnType<typeof readRules>[number];

/** Whether a value breaks the rule. `value` is what the rule watches, or null when nothing is heard. */
export function isBroken(
  { readingType, behavior, reading, secondReading }: Rule,
  value: number | null,
): boolean {
  if (readingType === enums.SensorReadingTypeEnum.DISCONNECT) return value === null;
  if (value === null || reading === null) return false;
  const isAboveSecond = secondReading !== null && value > secondReading;
  switch (behavior) {
    case "ABOVE":
      return value > reading;
    case "BELOW":
    case "LOW":
      return value < reading;
    case "BETWEEN":
      return value > reading && !isAboveSecond;
    default:
      return value < reading || isAboveSecond;
  }
}

type ValueAt = (time: number) => number | null;

/** For how many seconds a reading stands for those that got lost after it. */
const HOLDS = 60 * 60;

const lastKnown =
  (valueAt: ValueAt): ValueAt =>
  (time) => {
    for (let at = time; at > time - HOLDS; at -= INTERVAL) {
      const value = valueAt(at);
      if (value !== null) return value;
    }
    return null;
  };

/**
 * Whether the rule has been broken for long enough: without a break, or taken together within the rule's window. What came
 * before `since`, when its last alert ended, doesn't count.
 */
export function isRaised(rule: Rule, valueAt: ValueAt, time: number, since: number): boolean {
  const isSilence = rule.readingType === enums.SensorReadingTypeEnum.DISCONNECT;
  const watchedAt = isSilence ? valueAt : lastKnown(valueAt);
  const isBrokenAt = (at: number) => isBroken(rule, watchedAt(at));
  if (!isBrokenAt(time)) return false;
  const isCumulative = rule.conditionType === "CUMULATIVE";
  const begin = Math.max(since, time - (isCumulative ? (rule.window ?? rule.duration) : rule.duration));
  let lasted = 0;
  for (let at = time - INTERVAL; at >= begin && lasted < rule.duration; at -= INTERVAL) {
    if (isBrokenAt(at)) lasted += INTERVAL;
    else if (!isCumulative) return false;
  }
  return lasted >= rule.duration;
}

/**
 * Since when the rule has been broken, for an alert that is raised at `time`: people go by it when they decide whether food
 * is kept. While alerts were off, it may have been for hours. Silence ends it as little as it ends an alert.
 */
export function findStart(rule: Rule, valueAt: ValueAt, time: number, earliest: number): number {
  if (rule.conditionType === "CUMULATIVE") return time - rule.duration;
  let start = time;
  for (let at = time - INTERVAL; at >= earliest; at -= INTERVAL) {
    const value = valueAt(at);
    if (isBroken(rule, value)) start = at;
    else if (value !== null) break;
  }
  return start;
}

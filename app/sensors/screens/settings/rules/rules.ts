import type { SensorSettings_online_Query as SettingsQuery } from "../__generated__/SensorSettings_online_Query.graphql";
import { type Channel, getFlattenedNotifications, type ServerRule } from "./channels";
import { hasTwoBounds } from "./thresholds";

type Missing = null | undefined;
type ServerSensor = NonNullable<SettingsQuery["response"]["sensorDevices"]>[number];

/** A rule in the form in which the settings show and change it. */
export interface Rule extends Omit<ServerRule, "notifications"> {
  /** One channel each for push, e-mail and SMS. */
  readonly notifications: readonly Channel[];
  readonly notificationIdsToDelete: readonly string[];
  /** The name of whoever has published the rule. */
  readonly publisherName: string | null;
  /** The rule is shared by many locations, so none of them can change it. */
  readonly isContentGroup: boolean;
}

export interface Sensor extends Omit<ServerSensor, "scenarios"> {
  readonly scenarios: readonly Rule[];
}

const rankIn = (names: readonly string[], name: string | Missing): number => {
  const place = names.indexOf(name ?? "");
  return place < 0 ? names.length : place;
};

const ALERT_TYPES = ["ALERT", "WARNING"];
const BEHAVIORS = ["ABOVE", "BELOW", "OUTSIDE", "BETWEEN"];
/** Measured and simulated temperature count as one type. */
const rankReadingType = (readingType: string | Missing): number => (readingType === "HUMIDITY" ? 1 : 0);

/** Keys for sorting rules, the most important first. */
const getSortKeys = (rule: ServerRule | Rule): readonly number[] => [
  rankIn(ALERT_TYPES, rule.alertType),
  rankReadingType(rule.readingType),
  rankIn(BEHAVIORS, rule.behavior),
  rule.reading ?? 0,
  hasTwoBounds(rule.behavior) ? (rule.secondReading ?? 0) : 0,
  rule.duration ?? 0,
];

export const sortByCondition = <One extends ServerRule | Rule>(rules: readonly One[]): readonly One[] =>
  rules.toSorted((one, other) => {
    const others = getSortKeys(other);
    return getSortKeys(one).reduce((order, key, at) => order || key - (others[at] ?? 0), 0);
  });

/** Whether people can change the rule. They can't for those of the system, such as on batteries. */
const hasSettings = ({ isActive, isSystemAlert, readingType }: ServerRule): boolean =>
  isActive !== false &&
  !isSystemAlert &&
  ["TEMPERATURE", "TEMPERATURE_SIMULATED", "HUMIDITY"].includes(readingType ?? "");

export const getSimplifiedScenarios = (scenarios: readonly ServerRule[] | Missing): readonly Rule[] =>
  sortByCondition(
    (scenarios ?? []).filter(hasSettings).map((rule): Rule => ({
      ...rule,
      ...getFlattenedNotifications(rule.notifications),
      publisherName: rule.contentGroup?.name ?? null,
      isContentGroup: rule.location == null,
    })),
  );

export const toSensor = (sensor: ServerSensor): Sensor => ({
  ...sensor,
  scenarios: getSimplifiedScenarios(sensor.scenarios),
});

/** The rule to show next after this one was deleted. */
export const getNeighbour = (rules: readonly Rule[], ruleId: string): Rule | undefined => {
  const place = rules.findIndex(({ id }) => id === ruleId);
  return rules[place === 0 ? 1 : place - 1];
};

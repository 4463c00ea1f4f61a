import { applyChoice } from "../../../../core/records/applyChoice";
import type { TemperatureScale } from "../../../constants";
import { getScenarioUnit } from "../../../units";
import {
  ADMIN_GROUPS,
  type AdminGroup,
  type Channel,
  compareRoles,
  getRecipientIds,
  type NotifiedRole,
} from "./channels";
import { type Rule, type Sensor, sortByCondition } from "./rules";
import { fillMissingReadingFields, getDefaultReadings, shouldUseDefaultValues } from "./thresholds";

// Functions that change a rule. Each is applied to the rule as it then is, so that nobody undoes what others have
// changed meanwhile.

export type Change<Subject> = (subject: Subject) => Subject;

/** Resets the thresholds if the old ones mean nothing for the new condition. */
const changeCondition =
  (changes: Pick<Partial<Rule>, "behavior" | "readingType" | "unit">): Change<Rule> =>
  (rule) => {
    const next = { ...rule, ...changes };
    return shouldUseDefaultValues(rule, next) ? { ...next, ...getDefaultReadings(next) } : next;
  };

export const setReadingType = (readingType: Rule["readingType"], scale: TemperatureScale): Change<Rule> =>
  changeCondition({ readingType, unit: getScenarioUnit(readingType, scale) });

export const setBehavior = (behavior: Rule["behavior"]): Change<Rule> => changeCondition({ behavior });

type SimpleSetting = "alertType" | "duration" | "window";

export const setField =
  <Name extends SimpleSetting>(name: Name, value: Rule[Name]): Change<Rule> =>
  (rule) => ({ ...rule, [name]: value });

/** A rule that adds up time needs a window in which it does so. */
export const setConditionType =
  (conditionType: Rule["conditionType"], defaultWindow: number): Change<Rule> =>
  (rule) => ({
    ...rule,
    conditionType,
    ...(conditionType === "CUMULATIVE" && !rule.window && { window: defaultWindow, windowInterval: "DAYS" }),
  });

/** The value is in degrees Celsius, or percent. */
export const setReading =
  (value: number, isSecondReading: boolean): Change<Rule> =>
  (rule) =>
    fillMissingReadingFields({ ...rule, [isSecondReading ? "secondReading" : "reading"]: value });

export const setReminder =
  (sendReminder: boolean): Change<Rule> =>
  (rule) => ({
    ...rule,
    notifications: rule.notifications.map((channel) => ({ ...channel, sendReminder })),
  });

/** The ids among which people choose are those of roles and the names of groups of administrators. */
const isAdminGroup = (id: string): id is AdminGroup => (ADMIN_GROUPS as readonly string[]).includes(id);

export const setRoles =
  (seen: Channel, chosen: readonly string[], roles: readonly NotifiedRole[]): Change<Rule> =>
  (rule) => ({
    ...rule,
    notifications: rule.notifications.map((channel) => {
      if (channel.kind !== seen.kind) return channel;
      const told = applyChoice(getRecipientIds(seen), chosen, getRecipientIds(channel));
      return {
        ...channel,
        ...Object.fromEntries(ADMIN_GROUPS.map((group) => [group, told.includes(group)])),
        roles: told
          .filter((id) => !isAdminGroup(id))
          .map((id) => ({ id, name: [...roles, ...channel.roles].find((role) => role.id === id)?.name }))
          .toSorted(compareRoles),
      };
    }),
  });

type Lists = NonNullable<Rule["listTemplates"]>;
const idsOf = (lists: Lists) => lists.map(({ id }) => id);

export const setLists =
  (seen: Lists, chosen: Lists): Change<Rule> =>
  (rule) => {
    const latest = (rule.listTemplates ?? []).filter(({ isActive }) => isActive);
    const ids = applyChoice(idsOf(seen), idsOf(chosen), idsOf(latest));
    return {
      ...rule,
      listTemplates: ids.flatMap((id) => [...latest, ...chosen].find((list) => list.id === id) ?? []),
    };
  };

export const changeRuleOf =
  (ruleId: string, change: Change<Rule>): Change<Sensor> =>
  (sensor) => ({
    ...sensor,
    scenarios: sortByCondition(sensor.scenarios.map((rule) => (rule.id === ruleId ? change(rule) : rule))),
  });

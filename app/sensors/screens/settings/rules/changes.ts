import type { TemperatureScale } from "../../../constants";
import { getScenarioUnit } from "../../../units";
import { ADMIN_GROUPS, type AdminGroup, type ChannelKind, compareRoles, type NotifiedRole } from "./channels";
import { type Rule, type Sensor, sortByCondition } from "./rules";
import { fillMissingReadingFields, getDefaultReadings, shouldUseDefaultValues } from "./thresholds";

// What people change. Each is made of the rule as it is by then, so nobody's own change undoes that of somebody else.

export type Change<Subject> = (subject: Subject) => Subject;

/** The thresholds start anew where the old ones mean nothing any more. */
const changeCondition =
  (changes: Pick<Partial<Rule>, "behavior" | "readingType" | "unit">): Change<Rule> =>
  (rule) => {
    const next = { ...rule, ...changes };
    return shouldUseDefaultValues(rule, next) ? { ...next, ...getDefaultReadings(next) } : next;
  };

export const setReadingType = (readingType: Rule["readingType"], scale: TemperatureScale): Change<Rule> =>
  changeCondition({ readingType, unit: getScenarioUnit(readingType, scale) });

export const setBehavior = (behavior: Rule["behavior"]): Change<Rule> => changeCondition({ behavior });

type SimpleSetting = "alertType" | "duration" | "window" | "listTemplates";

export const setField =
  <Name extends SimpleSetting>(name: Name, value: Rule[Name]): Change<Rule> =>
  (rule) => ({ ...rule, [name]: value });

/** Time that adds up needs a window in which it does. */
export const setConditionType =
  (conditionType: Rule["conditionType"], defaultWindow: number): Change<Rule> =>
  (rule) => ({
    ...rule,
    conditionType,
    ...(conditionType === "CUMULATIVE" && !rule.window && { window: defaultWindow, windowInterval: "DAYS" }),
  });

/** In degrees Celsius, or percent. */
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

/** Groups of administrators stand among the roles that can be chosen. */
const isAdminGroup = (id: string): id is AdminGroup => (ADMIN_GROUPS as readonly string[]).includes(id);

export const setRoles =
  (kind: ChannelKind, chosen: readonly string[], roles: readonly NotifiedRole[]): Change<Rule> =>
  (rule) => ({
    ...rule,
    notifications: rule.notifications.map((channel) =>
      channel.kind === kind
        ? {
            ...channel,
            ...Object.fromEntries(ADMIN_GROUPS.map((group) => [group, chosen.includes(group)])),
            roles: chosen
              .filter((id) => !isAdminGroup(id))
              .map((id) => ({ id, name: roles.find((role) => role.id === id)?.name }))
              .toSorted(compareRoles),
          }
        : channel,
    ),
  });

export const changeRuleOf =
  (ruleId: string, change: Change<Rule>): Change<Sensor> =>
  (sensor) => ({
    ...sensor,
    scenarios: sortByCondition(sensor.scenarios.map((rule) => (rule.id === ruleId ? change(rule) : rule))),
  });

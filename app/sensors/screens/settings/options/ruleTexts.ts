/*
 * Words alert rules for people: the condition, who is notified, who manages the rule and which
 * lists follow an alert. Conditions are built from converted readings and a formatted duration,
 * while recipients are gathered from all channels, freed of duplicates and joined into a phrase.
 * `getPrioritySectionInfo` groups the rules themselves for display. Whole sentences go through `t`
 * with placeholders, so each language can order the parts its own way.
 */
import { getDelimitedList } from "../../../../core/text/text";
import { getTextLanguage, t } from "../../../../core/translator";
import type { TemperatureScale } from "../../../constants";
import { formatDuration } from "../../../formatDuration";
import { getAlertReadingTypeText } from "../../../readingTexts";
import { isSimulationOn } from "../../../simulation";
import { getUnitForReadingType, getValueForReadingType, isTemperature } from "../../../units";
import { ADMIN_GROUPS, type AdminGroup, type Channel, compareRoles } from "../rules/channels";
import type { Rule } from "../rules/rules";

type Missing = null | undefined;
/**
 * Just the fields the sentence needs, so a condition can be worded without a complete rule.
 */
type Condition = Pick<Rule, "behavior" | "duration" | "reading" | "readingType" | "secondReading">;

/** The rule in one sentence. For a sensor with two temperatures it says which one. */
export const getConditionText = (
  { behavior, duration, reading, readingType, secondReading }: Condition,
  scale: TemperatureScale,
  simulation: string | Missing,
): string => {
  // `??` keeps a reading of 0 and replaces only a missing one with an empty text.
  const first = getValueForReadingType(reading, readingType, scale) ?? "";
  // One set serves every wording: those with one limit use `value`, those with two use
  // `firstValue` and `secondValue`.
  const values = {
    duration: formatDuration({ duration }),
    unit: getUnitForReadingType(readingType, scale),
    value: first,
    firstValue: first,
    secondValue: getValueForReadingType(secondReading, readingType, scale) ?? "",
  };
  // Only with a simulation on is it unclear which temperature is meant. Humidity rules skip this
  // branch even then.
  if (isSimulationOn(simulation) && isTemperature(readingType)) {
    const named = { ...values, readingType: getAlertReadingTypeText(readingType, simulation) };
    // The same four behaviours are handled again below without the reading type, so a new one has
    // to be added to both. Each has its own full sentence, since lower or upper case and word
    // order can't be patched together.
    switch (behavior) {
      case "ABOVE":
        return t("%{readingType} above %{value}%{unit} for %{duration}", named);
      case "BELOW":
        return t("%{readingType} below %{value}%{unit} for %{duration}", named);
      case "BETWEEN":
        return t("%{readingType} between %{firstValue}–%{secondValue}%{unit} for %{duration}", named);
      case "OUTSIDE":
        return t("%{readingType} outside %{firstValue}–%{secondValue}%{unit} for %{duration}", named);
      // A behaviour with no wording gives an empty text instead of an error.
      default:
        return "";
    }
  }
  switch (behavior) {
    case "ABOVE":
      return t("Above %{value}%{unit} for %{duration}", values);
    case "BELOW":
      return t("Below %{value}%{unit} for %{duration}", values);
    case "BETWEEN":
      return t("Between %{firstValue}–%{secondValue}%{unit} for %{duration}", values);
    case "OUTSIDE":
      return t("Outside %{firstValue}–%{secondValue}%{unit} for %{duration}", values);
    default:
      return "";
  }
};

/** Not translated, since these groups have English names wherever they are managed. */
const ADMIN_GROUP_NAMES: Readonly<Record<AdminGroup, string>> = {
  notifyCompanyAdmins: "Company Admins",
  notifyContentGroupAdmins: "Content Group Admins",
  notifyLocationAdmins: "Location Admins",
};

/**
 * Names follow the order of `ADMIN_GROUPS`, whatever the order of the fields in the channel.
 */
export const getAdminGroupNames = (channel: Channel): readonly string[] =>
  ADMIN_GROUPS.filter((group) => channel[group]).map((group) => ADMIN_GROUP_NAMES[group]);

/** Joins names: "A", "A and B", "A, B, and C". Only English has a comma before the last one. */
export const combineNames = (names: readonly string[]): string => {
  // Empty for no name as well as for one, so the early return covers both: "" or the name itself.
  const others = names.slice(0, -1);
  const last = names.at(-1) ?? "";
  if (others.length === 0) return last;
  // Two names leave one in `others` and get no comma. With three, "A, B" gets one in English and
  // gives "A, B, and C", while German gives "A, B und C".
  const comma = others.length > 1 && getTextLanguage() === "en" ? "," : "";
  return t("%{first} and %{second}", { first: getDelimitedList(others) + comma, second: last });
};

/** Names of everybody who is told, through whatever channel. */
export const getRecipientNames = (channels: readonly Channel[]): readonly string[] => {
  // Keyed by id, so a role used by several channels is kept once, while two different roles with
  // the same name both stay.
  const roles = new Map(channels.flatMap((channel) => channel.roles.map((role) => [role.id, role])));
  // Roles come first in their usual order, then the administrator groups, where the set removes
  // names repeated across channels.
  return [
    ...[...roles.values()].toSorted(compareRoles).map(({ name }) => name ?? ""),
    ...new Set(channels.flatMap(getAdminGroupNames)),
  ];
};

/**
 * A rule whose channels have neither roles nor groups reads the same as one without channels: "No
 * notifications".
 */
export const getNotificationText = (channels: readonly Channel[]): string => {
  const names = getRecipientNames(channels);
  return names.length > 0
    ? t("Notifications sent to %{roles}", { roles: combineNames(names) })
    : t("No notifications");
};

/** Says why a rule can't be changed, or only in part. */
export const getPublisherText = (publisherName: string | null, locked: boolean): string => {
  // A null publisher gives the wordings without a name. `locked` then decides between nothing
  // being changeable and only the conditions being fixed.
  if (publisherName === null)
    return locked
      ? t("Settings cannot be modified for this alert.")
      : t(
          "Conditions cannot be modified for this alert. However, notification methods and actions are allowed to be modified.",
        );
  return locked
    ? t("This alert setting is managed by %{publisherName} and settings cannot be modified.", {
        publisherName,
      })
    : t(
        "This alert setting is managed by %{publisherName} and conditions cannot be modified. However, notification methods and actions are allowed to be modified.",
        { publisherName },
      );
};

/** The lists that people have to do after an alert. */
export const getCorrectiveActionsText = (lists: Rule["listTemplates"]): string => {
  // Inactive lists are dropped before counting, so one active list beside two inactive ones is
  // shown by its title, not as "3 lists".
  const titles = (lists ?? []).filter(({ isActive }) => isActive).map(({ title }) => title ?? "");
  if (titles.length > 1) return t("%{count} lists", { count: titles.length });
  // Reached with one title or none; "None" stands for no active list at all.
  return titles[0] ?? t("None");
};

/**
 * A priority without rules gets no section, so `data` is never empty. Within a section, rules keep
 * the order in which they were given.
 */
interface PrioritySection {
  readonly priority: Rule["alertType"];
  readonly data: readonly Rule[];
}

/** Groups rules by priority, the critical ones first. */
export const getPrioritySectionInfo = (rules: readonly Rule[]): readonly PrioritySection[] =>
  (["ALERT", "WARNING"] as const)
    .map((priority) => ({ priority, data: rules.filter(({ alertType }) => alertType === priority) }))
    .filter(({ data }) => data.length > 0);

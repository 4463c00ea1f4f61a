import type { IconName } from "../../../components";
import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../../../core/time";
import { t } from "../../../core/translator";
import { isTemperature } from "../../units";
import type { AlertEvent } from "./records";

export type IssueId =
  | "TEMPERATURE"
  | "HUMIDITY"
  | "BATTERY"
  | "DISCONNECT"
  | "REPLACE_BATTERY"
  | "VIBRATION_BATTERY_DRAIN";

export const ISSUE_ICONS = {
  TEMPERATURE: "thermometer-alert",
  HUMIDITY: "water-alert",
  BATTERY: "battery-alert-variant-outline",
  DISCONNECT: "access-point-off",
  REPLACE_BATTERY: "battery-alert",
  VIBRATION_BATTERY_DRAIN: "vibrate",
} as const satisfies Readonly<Record<IssueId, IconName>>;

export const getIssueText = (id: IssueId): string =>
  ({
    TEMPERATURE: t("Temperature"),
    HUMIDITY: t("Humidity"),
    BATTERY: t("Low battery"),
    DISCONNECT: t("Disconnected"),
    REPLACE_BATTERY: t("Replace the battery"),
    VIBRATION_BATTERY_DRAIN: t("Vibration drains the battery"),
  })[id];

export interface Issue {
  readonly id: IssueId;
  readonly event: AlertEvent;
  /** Nobody knows whether it still holds: the sensor has been silent since, and it is more than a day old. */
  readonly isAlertOutdated: boolean;
}

export interface Issues {
  readonly critical: readonly Issue[];
  readonly warning: readonly Issue[];
  readonly system: readonly Issue[];
}

type Events = readonly AlertEvent[] | null | undefined;

const has = (issues: readonly Issue[], id: IssueId): boolean => issues.some((issue) => issue.id === id);

const getIssueId = ({ readingType, behavior }: AlertEvent): IssueId | undefined => {
  if (isTemperature(readingType)) return "TEMPERATURE";
  if (readingType === "HUMIDITY" || readingType === "DISCONNECT") return readingType;
  return readingType === "BATTERY" && behavior === "LOW" ? readingType : undefined;
};

/** What the open alerts of a sensor or gateway say is wrong with it. */
export const getIssues = (events: Events): Issues => {
  const open = (events ?? []).filter(({ isActive, endTimestamp }) => isActive && endTimestamp == null);
  const isSilent = open.some(({ readingType }) => readingType === "DISCONNECT");
  const yesterday = nowInSeconds() - ONE_DAY_IN_SECONDS;

  const issues = { critical: [] as Issue[], warning: [] as Issue[], system: [] as Issue[] };
  for (const event of open) {
    const id = getIssueId(event);
    if (!id) continue;
    const issue = { id, event, isAlertOutdated: isSilent && (event.startTimestamp ?? 0) < yesterday };
    if (id === "BATTERY" || id === "DISCONNECT") {
      if (!has(issues.system, id)) issues.system.push(issue);
    } else if (event.alertType === "ALERT") issues.critical.push(issue);
    else if (event.alertType === "WARNING") issues.warning.push(issue);
  }
  return issues;
};

export type Severity = "critical" | "warning";

/** Of the alerts on one kind of reading. */
export const getSeverity = ({ critical, warning }: Issues, id: IssueId): Severity | undefined => {
  if (has(critical, id)) return "critical";
  return has(warning, id) ? "warning" : undefined;
};

export const hasSystemIssue = ({ system }: Issues, id: IssueId): boolean => has(system, id);

/** A silent sensor with an empty battery is silent because of it. */
export const shouldReplaceBattery = (issues: Issues): boolean =>
  hasSystemIssue(issues, "DISCONNECT") && hasSystemIssue(issues, "BATTERY");

/** The worst alert on each kind of reading, as long as it can still hold. */
export const getLastingAlerts = ({ critical, warning }: Issues): readonly Issue[] => {
  const alerts = [...critical, ...warning].filter(({ isAlertOutdated }) => !isAlertOutdated);
  return alerts.filter(({ id }, at) => alerts.findIndex((other) => other.id === id) === at);
};

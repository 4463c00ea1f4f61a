import { isLasting } from "../../../core/sensorAlerts";
import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../../../core/time";
import { isTemperature } from "../../units";
import type { AlertEvent } from "./records";

type Measured = "TEMPERATURE" | "HUMIDITY";
type Service = "BATTERY" | "DISCONNECT";

interface Issue<Id extends Measured | Service = Measured> {
  readonly id: Id;
  readonly event: AlertEvent;
  /** The alert is more than a day old, and the sensor has fallen silent: nobody knows whether it still holds. */
  readonly isAlertOutdated: boolean;
}

export interface Issues {
  readonly critical: readonly Issue[];
  readonly warning: readonly Issue[];
  /** Problems of the device itself, such as its battery. */
  readonly system: readonly Issue<Service>[];
}

const getIssueId = ({ readingType, behavior }: AlertEvent): Measured | Service | undefined => {
  if (isTemperature(readingType)) return "TEMPERATURE";
  if (readingType === "HUMIDITY" || readingType === "DISCONNECT") return readingType;
  return readingType === "BATTERY" && behavior === "LOW" ? readingType : undefined;
};

/** Sorts the open alerts of a sensor or gateway by what is wrong. */
export const getIssues = (events: readonly AlertEvent[] | null | undefined): Issues => {
  const open = (events ?? []).filter(isLasting);
  const isSilent = open.some(({ readingType }) => readingType === "DISCONNECT");
  const yesterday = nowInSeconds() - ONE_DAY_IN_SECONDS;

  const critical: Issue[] = [];
  const warning: Issue[] = [];
  const system: Issue<Service>[] = [];
  for (const event of open) {
    const id = getIssueId(event);
    const isAlertOutdated = isSilent && (event.startTimestamp ?? 0) < yesterday;
    if (id === "BATTERY" || id === "DISCONNECT") {
      if (!system.some((issue) => issue.id === id)) system.push({ id, event, isAlertOutdated });
    } else if (id && event.alertType === "ALERT") critical.push({ id, event, isAlertOutdated });
    else if (id && event.alertType === "WARNING") warning.push({ id, event, isAlertOutdated });
  }
  return { critical, warning, system };
};

export type Severity = "critical" | "warning";

/** The severity of the alerts on one kind of reading. */
export const getSeverity = (issues: Issues, id: Measured): Severity | undefined =>
  (["critical", "warning"] as const).find((severity) => issues[severity].some((issue) => issue.id === id));

/** The worst alert on each kind of reading, without outdated ones. */
export const getLastingAlerts = ({ critical, warning }: Issues): readonly Issue[] => {
  const alerts = [...critical, ...warning].filter(({ isAlertOutdated }) => !isAlertOutdated);
  return alerts.filter(({ id }, at) => alerts.findIndex((other) => other.id === id) === at);
};

import type { IconName } from "../../../components";
import { t } from "../../../core/translator";
import type { Issues } from "./issues";

/** What is wrong with a device itself. */
export type ServiceIssue = "BATTERY" | "DISCONNECT" | "REPLACE_BATTERY" | "VIBRATION_BATTERY_DRAIN";

export const SERVICE_ICONS = {
  BATTERY: "battery-alert-variant-outline",
  DISCONNECT: "access-point-off",
  REPLACE_BATTERY: "battery-alert",
  VIBRATION_BATTERY_DRAIN: "vibrate",
} as const satisfies Readonly<Record<ServiceIssue, IconName>>;

export const getServiceText = (issue: ServiceIssue): string =>
  ({
    BATTERY: t("Low battery"),
    DISCONNECT: t("Disconnected"),
    REPLACE_BATTERY: t("Replace the battery"),
    VIBRATION_BATTERY_DRAIN: t("Vibration drains the battery"),
  })[issue];

export const isDisconnected = ({ system }: Issues): boolean => system.some(({ id }) => id === "DISCONNECT");

/** The service issues of a sensor, the most important one last. */
export const getServiceIssues = (
  issues: Issues,
  hasVibrationBatteryDrain: boolean | null | undefined,
): readonly ServiceIssue[] => {
  const ids = issues.system.map(({ id }) => id);
  // An empty battery is why the sensor is silent, so both make one issue.
  if (ids.includes("BATTERY") && ids.includes("DISCONNECT")) return ["REPLACE_BATTERY"];
  return hasVibrationBatteryDrain ? [...ids, "VIBRATION_BATTERY_DRAIN"] : ids;
};

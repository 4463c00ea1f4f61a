import type { IconName } from "../components";

/** Both colours are names in the theme. */
interface AlertIcon {
  readonly name: IconName;
  readonly color: "error" | "yellow800" | "gray600";
  readonly backgroundColor: "red50" | "yellow50" | "gray100";
}

const CRITICAL = { color: "error", backgroundColor: "red50" } as const;
const WARNING = { color: "yellow800", backgroundColor: "yellow50" } as const;
const MUTED = { color: "gray600", backgroundColor: "gray100" } as const;

/** The icon of a rule or an alert. Alerts that are over are muted. */
export const getIconForReadingType = (
  readingType: string | null | undefined,
  alertType: string | null | undefined,
  isGateway = false,
  isMuted = false,
): AlertIcon => {
  const colors = alertType === "ALERT" ? CRITICAL : WARNING;
  const icon = ((): AlertIcon => {
    switch (readingType) {
      case "BATTERY":
        return { name: "battery-alert-variant-outline", ...CRITICAL };
      case "DISCONNECT":
        return isGateway
          ? { name: "router-wireless-off", ...WARNING }
          : { name: "access-point-off", ...CRITICAL };
      case "HUMIDITY":
        return { name: "water-alert", ...colors };
      case "TEMPERATURE":
      case "TEMPERATURE_SIMULATED":
        return { name: "thermometer-alert", ...colors };
      default:
        return { name: "alert-octagon", ...colors };
    }
  })();
  return isMuted ? { ...icon, ...MUTED } : icon;
};

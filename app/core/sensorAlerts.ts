import { nowInSeconds } from "./time";

/** What a sensor can raise an alert about, the most urgent first. */
const PRIORITIES = [
  "DISCONNECT",
  "TEMPERATURE",
  "TEMPERATURE_SIMULATED",
  "BATTERY",
  "HUMIDITY",
  "RSSI",
  "VOLTAGE",
  "DOOR",
  "TAMPER",
  "LIQUID",
] as const;

/** From the name to its place in the order, and back. */
export const PRIORITIZED_SENSOR_STATUS = {
  ...(Object.fromEntries(PRIORITIES.map((name, place) => [name, place])) as Record<
    (typeof PRIORITIES)[number],
    number
  >),
  ...(PRIORITIES as Readonly<Record<number, string>>),
};

/** An alert of a sensor, as screens query it. */
export interface AlertEvent {
  /** False once it was withdrawn. Not every screen asks for it. */
  readonly isActive?: boolean | null;
  readonly description?: string | null;
  readonly startTimestamp?: number | null;
  readonly endTimestamp?: number | null;
  readonly condition?: { readonly readingType?: string | null } | null;
  readonly scenario?: { readonly isActive?: boolean | null } | null;
}

export interface AlertStatus {
  /** One of `PRIORITIZED_SENSOR_STATUS`. */
  readonly readingType: number;
  readonly startTimestamp: number | null;
  readonly description: string | null;
}

/** The alert has neither ended nor been withdrawn. */
export const isLasting = ({
  isActive,
  endTimestamp,
}: Pick<AlertEvent, "isActive" | "endTimestamp">): boolean => isActive !== false && endTimestamp == null;
/** Whether the alert's rule is in force. */
const filterScenarioActive = ({ scenario }: AlertEvent): boolean => Boolean(scenario?.isActive);

export const getOpenAlerts = <Event extends AlertEvent>(
  events: readonly Event[] | null | undefined,
): readonly Event[] => (events ?? []).filter(isLasting).filter(filterScenarioActive);

interface AlertSource {
  readonly isActive?: boolean | null;
  readonly scenarioEvents?: readonly AlertEvent[] | null;
}

/** How many alerts last on sensors or gateways that are in use. */
export const getAlertsCount = (sources: readonly AlertSource[] | null | undefined): number =>
  (sources ?? [])
    .filter(({ isActive }) => isActive)
    .reduce((count, { scenarioEvents }) => count + getOpenAlerts(scenarioEvents).length, 0);

/** The most urgent of several alerts. */
export const getSensorAlertStatus = (events: readonly AlertEvent[]): AlertStatus | undefined =>
  events
    .flatMap(({ condition, startTimestamp = null, description = null }) => {
      const place = PRIORITIES.findIndex((name) => name === condition?.readingType);
      return condition && place >= 0 ? { readingType: place, startTimestamp, description } : [];
    })
    .toSorted((a, b) => a.readingType - b.readingType)[0];

const count = (amount: number, unit: string): string => `${amount} ${unit}${amount > 1 ? "s" : ""}`;

/** How long ago something began. In English, as the server writes its alerts. */
export const getDurationFromCurrentTime = (timestamp: number, withAgo = true): string => {
  const minutes = Math.floor((nowInSeconds() - timestamp) / 60);
  const hours = Math.floor(minutes / 60);
  const days = Math.floor(hours / 24);
  if (minutes < 1) return "Now";
  const length =
    hours < 1 ? count(minutes, "minute") : hours < 72 ? count(hours, "hour") : count(days, "day");
  return withAgo ? `${length} ago` : length;
};

/*
 * Turns sensors and gateways into cards and deals them out to five groups by urgency. Both kinds
 * go through the same function, which takes the issues from a device's alerts and asks a callback
 * for the signs of life that differ between the kinds. Cards are sorted once, before they are
 * dealt out, so each group keeps that order.
 */
import { compareNaturally } from "../../../core/text/naturalOrder";
import { getIssues, type Issues } from "./issues";
import { isOlderThan } from "./lastReading";
import type { Gateway, Sensor } from "./records";

/** A sensor or gateway, and what its card says about it. */
export interface Card<Device> {
  readonly device: Device;
  readonly issues: Issues;
  /**
   * True only for a device without issues, so it never hides an alert.
   */
  readonly needsAttention: boolean;
}

type Group = "critical" | "warning" | "system" | "needsAttention" | "noIssues";
type Groups<Device> = Readonly<Record<Group, readonly Card<Device>[]>>;

/** What shows whether a device still works. */
interface Signs {
  readonly lastReadingTime: number | null | undefined;
  readonly lastConfigureTimestamp?: number | null;
  readonly batteryDrainVibration?: boolean | null;
}

/**
 * From most to least urgent. The position in this list is the rank, so reordering it changes both
 * sorting and grouping.
 */
const SEVERITIES = ["critical", "warning", "system"] as const;

/** Whether something is wrong with the device though there is no alert for it. */
const checkIfDeviceNeedsAttention = (
  issues: Issues,
  { lastReadingTime, lastConfigureTimestamp, batteryDrainVibration }: Signs,
): boolean => {
  if (SEVERITIES.some((severity) => issues[severity].length > 0)) return false;
  // A device that has never reported gets 120 minutes from its setup. If that time is missing too,
  // it counts as silent at once, as with a gateway that has never connected.
  const isSilent =
    lastReadingTime == null ? isOlderThan(lastConfigureTimestamp, 120) : isOlderThan(lastReadingTime, 75);
  return isSilent || Boolean(batteryDrainVibration);
};

/** Sorts by urgency: the lower the rank, the more urgent. */
const getRank = ({ issues }: Card<unknown>): number => {
  const rank = SEVERITIES.findIndex((severity) => issues[severity].length > 0);
  // No issue gives 3, one past the last severity, which sorts last and makes the lookup in
  // getGroup fall back to "noIssues".
  return rank < 0 ? SEVERITIES.length : rank;
};

const getGroup = (card: Card<unknown>): Group =>
  card.needsAttention ? "needsAttention" : (SEVERITIES[getRank(card)] ?? "noIssues");

type Listed = Pick<Sensor & Gateway, "name" | "scenarioEvents">;

const group = <Device extends Listed>(
  devices: readonly Device[],
  getSigns: (device: Device) => Signs,
): Groups<Device> => {
  const cards = devices
    .map((device): Card<Device> => {
      const issues = getIssues(device.scenarioEvents);
      return { device, issues, needsAttention: checkIfDeviceNeedsAttention(issues, getSigns(device)) };
    })
    .toSorted(
      (one, other) =>
        getRank(one) - getRank(other) || compareNaturally(one.device.name ?? "", other.device.name ?? ""),
    );
  const pick = (name: Group) => cards.filter((card) => getGroup(card) === name);
  return {
    critical: pick("critical"),
    warning: pick("warning"),
    system: pick("system"),
    needsAttention: pick("needsAttention"),
    noIssues: pick("noIssues"),
  };
};

export const groupSensors = (sensors: readonly Sensor[]): Groups<Sensor> =>
  group(sensors, (sensor) => ({ ...sensor, lastReadingTime: sensor.lastReadTime }));

export const groupGateways = (gateways: readonly Gateway[]): Groups<Gateway> =>
  group(gateways, ({ authTimestamp }) => ({ lastReadingTime: authTimestamp }));

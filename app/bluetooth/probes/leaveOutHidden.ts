import type { InteractionType, Probe } from "./Probe";

/** A probe measures without them. */
const EXTRAS: readonly InteractionType[] = ["SERIAL", "BUTTON_PRESS", "TEMPERATURE_LOCK"];

/**
 * Leaves out of a probe's set-up what it doesn't show among its characteristics. Browsers hide every serial number. Fails if
 * the probe doesn't show what it measures.
 */
export function leaveOutHidden(probe: Probe, characteristics: readonly string[]): Probe {
  const { deviceUuid, device } = probe;
  if (!device) return probe;
  const { configurations, readings, subscriptions = [], manualReadings = [], interactions } = device;
  const isShown = (type: InteractionType) =>
    characteristics.includes(interactions[type]?.characteristic ?? "");
  const missing = [...subscriptions, ...manualReadings].find(
    (type) => !isShown(type) && !EXTRAS.includes(type),
  );
  if (missing) throw new Error(`Unable to find ${missing} on device ${deviceUuid}`);
  return {
    ...probe,
    device: {
      ...device,
      configurations: configurations?.filter(
        (step) => step.type !== undefined || characteristics.includes(step.characteristic),
      ),
      readings: readings?.filter(isShown),
      subscriptions: subscriptions.filter(isShown),
    },
  };
}

/*
 * Builds on temperatureProbe and adds the button, whose values go to handleButtonPress. The inner
 * spreads keep the entries for temperature, which the new objects would otherwise replace as a
 * whole.
 */
import type { ProbeDeviceConfig } from "../Probe";
import { handleButtonPress } from "./buttonPress";
import { BUTTON } from "./ids";
import { temperatureProbe } from "./temperatureProbe";

/** A temperature probe with a button that records. */
export const buttonProbe = (name: string, manufacturer: string) => {
  const probe = temperatureProbe(name, manufacturer);
  return {
    ...probe,
    subscriptions: ["TEMPERATURE", "BUTTON_PRESS"],
    interactions: { ...probe.interactions, BUTTON_PRESS: BUTTON },
    characteristics: {
      ...probe.characteristics,
      [BUTTON.characteristic]: { customHandler: handleButtonPress },
    },
  } satisfies ProbeDeviceConfig;
};

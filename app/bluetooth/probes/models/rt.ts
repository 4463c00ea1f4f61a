/*
 * Takes the simple temperature probe and switches it to manual readings. The spread has to come
 * first, or its subscription to the temperature would replace the empty list.
 */
import { probeNames } from "../../../platform/bluetoothLowEnergy/kinds";
import type { ProbeDeviceConfig } from "../Probe";
import { changeUnitByte } from "./displayUnit";
import { temperatureProbe } from "./temperatureProbe";

export const RT_PROBE = probeNames.RT;

/** This probe sends its temperature only when it is asked. */
export const rtProbe: ProbeDeviceConfig = {
  ...temperatureProbe(RT_PROBE, "RT"),
  configurations: [{ type: "TURN_ON_MANUAL_READING" }],
  subscriptions: [],
  manualReadings: ["TEMPERATURE"],
  actions: { changeTemperatureDisplay: changeUnitByte },
};

/*
 * Adds the unit of the display to a button probe: it is written as a letter, both when the probe
 * is configured and when the unit changes.
 */
import { probeNames } from "../../../platform/bluetoothLowEnergy/kinds";
import type { ProbeDeviceConfig } from "../Probe";
import { buttonProbe } from "./buttonProbe";
import { changeUnitLetter, letterOf } from "./displayUnit";
import { DISPLAY_UNIT } from "./ids";

export const TT_PROBE = probeNames.TT;

export const ttProbe: ProbeDeviceConfig = {
  ...buttonProbe(TT_PROBE, "TT"),
  configurations: [{ ...DISPLAY_UNIT, getPayload: letterOf, readBeforeWrite: true }],
  actions: { changeTemperatureDisplay: changeUnitLetter },
};

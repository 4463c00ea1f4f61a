/*
 * Extends the common temperature probe with an action that changes the unit on the probe's own
 * display through changeUnitByte.
 */
import { probeNames } from "../../../platform/bluetoothLowEnergy/kinds";
import type { ProbeDeviceConfig } from "../Probe";
import { changeUnitByte } from "./displayUnit";
import { temperatureProbe } from "./temperatureProbe";

export const BT_PROBE = probeNames.BT;

export const btProbe: ProbeDeviceConfig = {
  ...temperatureProbe(BT_PROBE, "BT"),
  actions: { changeTemperatureDisplay: changeUnitByte },
};

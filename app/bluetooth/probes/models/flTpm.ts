/*
 * Defines a probe for oil that sends its numbers as hexadecimal text and tells by a flag when it
 * has finished. The flag brings no reading of its own, so its handler records the one in the
 * store.
 */
import { put, type SagaGenerator, select } from "typed-redux-saga";
import { hex2Str } from "../../../peripherals/hexText";
import { probeNames } from "../../../platform/bluetoothLowEnergy/kinds";
import { recordProbeTemperature } from "../../state/probeActions";
import { currentTPMSelector } from "../../state/probeSelectors";
import type { ProbeDeviceConfig, ProbeValue } from "../Probe";
import { FLAG, OIL, SERIAL_NUMBER } from "./ids";

const BUSY = "01";
const DONE = "02";

/** Records the value when the probe says that it is done. */
function* recordWhenDone(flag: ProbeValue): SagaGenerator<void> {
  if (flag !== DONE) return;
  // Read when the flag arrives, so it is the value that the store has then.
  const temperature = yield* select(currentTPMSelector);
  yield* put(recordProbeTemperature({ temperature, isAutoRecord: true }));
}

export const FL_TPM_PROBE = probeNames.FL_TPM;

/**
 * An empty oil value gives undefined, as `Number` would make 0 of an empty text.
 */
export const flTpmProbe: ProbeDeviceConfig = {
  info: { name: FL_TPM_PROBE, manufacturer: "FL", model: "Oil", withCustomStabilization: true },
  readings: ["SERIAL"],
  subscriptions: ["TPM", "FLAG"],
  interactions: { TPM: OIL, FLAG, SERIAL: SERIAL_NUMBER },
  characteristics: {
    [OIL.characteristic]: { parseValue: (value) => (value ? Number(hex2Str(value)) : undefined) },
    [FLAG.characteristic]: { customHandler: recordWhenDone },
  },
  flagTypes: { BUSY },
};

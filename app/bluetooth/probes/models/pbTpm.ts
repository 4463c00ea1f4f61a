/*
 * Defines a probe whose text values are parsed to a number, and whose first value starts the
 * progress of a measurement. The handler looks only at the store, not at the value it is called
 * for.
 */
import { put, type SagaGenerator, select } from "typed-redux-saga";
import { hex2Str } from "../../../peripherals/hexText";
import { probeNames } from "../../../platform/bluetoothLowEnergy/kinds";
import { longUuid } from "../../../platform/bluetoothLowEnergy/uuids";
import { startProbeTimeBasedProgress } from "../../state/probeActions";
import { selectRecordingEndTimestamp } from "../../state/probeSelectors";
import type { ProbeDeviceConfig } from "../Probe";

const DEVICE_READING_SERVICE_ID = longUuid("fe60");
const DEVICE_READING_CHARACTERISTICS_ID = longUuid("fe62");

const PROBE_CONFIGURATION_DELAY = 2000;

/**
 * Reads a text that ends in four characters for the number and three others. In a shorter text the number is
 * incomplete.
 */
export const parseTPMValue = (value: string): number | undefined => {
  const text = hex2Str(value);
  // The text "0125abc" gives "0125" and so 125, and anything before the last seven characters is
  // ignored. With six characters the slice would lack a digit and give a wrong number.
  return text.length < 7 ? undefined : Number(text.slice(-7, -3));
};

/** The first value begins the measurement. */
function* handleTPMRecording(): SagaGenerator<void> {
  // A value that comes while an end is stored doesn't start the progress anew.
  if ((yield* select(selectRecordingEndTimestamp)) === null) yield* put(startProbeTimeBasedProgress());
}

export const PB_TPM_PROBE = probeNames.PB_TPM;

export const pbTpmProbe: ProbeDeviceConfig = {
  info: { name: PB_TPM_PROBE, manufacturer: "Prosperity Biotech Ltd", model: "OS280" },
  configurations: [{ type: "CONFIGURATION_DELAY", payload: { delay: PROBE_CONFIGURATION_DELAY } }],
  readings: [],
  subscriptions: ["TPM"],
  interactions: {
    TPM: { service: DEVICE_READING_SERVICE_ID, characteristic: DEVICE_READING_CHARACTERISTICS_ID },
  },
  characteristics: {
    [DEVICE_READING_CHARACTERISTICS_ID]: { parseValue: parseTPMValue, customHandler: handleTPMRecording },
  },
};

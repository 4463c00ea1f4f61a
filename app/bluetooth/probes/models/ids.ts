import {
  DEVICE_INFORMATION_UUID,
  PROBE_READINGS_UUID,
  probeUuid,
} from "../../../platform/bluetoothLowEnergy/kinds";
import { longUuid } from "../../../platform/bluetoothLowEnergy/uuids";

// Most makers have not told us the ids of their probes. These stand in for them, in the definitions and in the probes
// that the local server plays. A true id goes into the definition of its model, and its service into the list of kinds.

const placeOf = (number: number) => ({ service: PROBE_READINGS_UUID, characteristic: probeUuid(number) });

export const TEMPERATURE = placeOf(2);
export const BUTTON = placeOf(3);
/** The unit on the probe's own display. */
export const DISPLAY_UNIT = placeOf(4);
export const LOCK = placeOf(5);
export const FLAG = placeOf(6);
export const OIL = placeOf(7);
/** Several values in one text. */
export const RAW = placeOf(8);

/** The standard place for a device's serial number. */
export const SERIAL_NUMBER = {
  service: longUuid(DEVICE_INFORMATION_UUID),
  characteristic: longUuid("2a25"),
};

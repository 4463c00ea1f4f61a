/*
 * Describes a probe that can tell by itself when its value has settled. Each temperature comes
 * with status bits, which parseTemperature turns into a mark or into "sleeping". A notice from the
 * lock leads to okToRecordWatcher, which marks the present temperature with Z, waits a moment and
 * unlocks the probe. The same unlocking is offered as an action, so that a probe which is still
 * locked can be freed.
 */
import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { pause } from "../../../core/async/pause";
import { checkValueIsInRange } from "../../../core/numbers/range";
import { parseTemperatureString } from "../../../listEngine/measurement";
import { hex2BinaryStr, reverseHex2Cel } from "../../../peripherals/hexText";
import { probeNames } from "../../../platform/bluetoothLowEnergy/kinds";
import { writeCharacteristic } from "../../state/ble";
import { currentTempSelector, selectCurrentProbe } from "../../state/probeSelectors";
import { CHARACTERISTIC_WRITE_BEHAVIOR } from "../constants";
import type { Probe, ProbeDeviceConfig, ProbeValue } from "../Probe";
import { disconnect } from "../requests";
import { markTemperature } from "./buttonPress";
import { changeUnitLetter, letterOf } from "./displayUnit";
import { DISPLAY_UNIT, LOCK, SERIAL_NUMBER, TEMPERATURE } from "./ids";

/** The position behind four bytes of temperature. Bits count from the left. */
const STATUS_BYTE = 4;
const BUTTON_BIT = 0;
const SLEEP_BYTE = 5;
const SLEEP_BIT = 0;

const OK_TO_RECORD = "01";
const UNLOCK = "00";
/** Milliseconds for which the probe goes on showing a settled value. */
const TIME_BEFORE_UNLOCK = 1000;

/**
 * A byte takes two digits, so byte 5 is at positions 10 and 11. A byte that the value doesn't have
 * counts as not set.
 */
const hasBit = (value: string, byte: number, bit: number): boolean =>
  hex2BinaryStr(value.slice(2 * byte, 2 * byte + 2))[bit] === "1";

export function parseTemperature(value: string): string | undefined {
  // Sleep is checked first, since it overrides a temperature in the same value.
  if (hasBit(value, SLEEP_BYTE, SLEEP_BIT)) return "sleeping";
  const temperature = reverseHex2Cel(value.slice(0, 2 * STATUS_BYTE));
  // A value that is too short stays undefined and gets no mark.
  return temperature && hasBit(value, STATUS_BYTE, BUTTON_BIT) ? `${temperature}S` : temperature;
}

/** Degrees Celsius between which the probe can tell by itself that it has settled. */
const STABILIZATION_RANGE = { MIN: -40, MAX: 150 };
const tempInMFTStabilizationRange = (temperature: ProbeValue): boolean =>
  checkValueIsInRange(
    parseTemperatureString(temperature).value,
    STABILIZATION_RANGE.MIN,
    STABILIZATION_RANGE.MAX,
  );

/** Lets the probe measure again: after settling it shows the same value until it is told to go on. */
const unlockRits = ({ deviceUuid }: Pick<Probe, "deviceUuid">): SagaGenerator<unknown> =>
  put(
    writeCharacteristic({
      deviceUuid,
      serviceUuid: LOCK.service,
      characteristicUuid: LOCK.characteristic,
      value: UNLOCK,
      format: "hex",
      behavior: CHARACTERISTIC_WRITE_BEHAVIOR.NO_RESPONSE,
    }),
  );

/** Runs when the probe itself says that it has settled. */
function* okToRecordWatcher(value: ProbeValue): SagaGenerator<void> {
  const temperature = yield* select(currentTempSelector);
  // Outside the range, or before a first temperature, the notice is ignored: nothing is marked and
  // no unlocking is sent.
  if (value !== OK_TO_RECORD || temperature === null || !tempInMFTStabilizationRange(temperature)) return;
  yield* markTemperature("Z");
  yield* call(pause, TIME_BEFORE_UNLOCK);
  // Selected only after the pause, as the probe may have gone or changed meanwhile.
  const { deviceUuid } = yield* select(selectCurrentProbe);
  if (deviceUuid) yield* unlockRits({ deviceUuid });
}

export const CA_PROBE = probeNames.CA;

export const caProbe: ProbeDeviceConfig = {
  info: { name: CA_PROBE, manufacturer: "CA", model: "Temperature" },
  configurations: [{ ...DISPLAY_UNIT, getPayload: letterOf, readBeforeWrite: true }],
  readings: ["SERIAL"],
  subscriptions: ["TEMPERATURE", "TEMPERATURE_LOCK"],
  interactions: {
    TEMPERATURE: { ...TEMPERATURE, readingsPerSecond: 2 },
    TEMPERATURE_LOCK: LOCK,
    SERIAL: SERIAL_NUMBER,
  },
  characteristics: {
    [TEMPERATURE.characteristic]: { parseValue: parseTemperature },
    [LOCK.characteristic]: { customHandler: okToRecordWatcher },
  },
  actions: {
    changeTemperatureDisplay: changeUnitLetter,
    *unlockTemperature(probe) {
      yield* unlockRits(probe);
    },
    disconnect,
  },
};

import { put, type SagaGenerator, select } from "typed-redux-saga";
import { UNIT_TYPES, type UnitType } from "../../../listEngine/measurement";
import { hex2Str, str2Hex } from "../../../peripherals/hexText";
import { isConnectionOver, writeCharacteristic } from "../../state/ble";
import { storeCharacteristicValue } from "../../state/probeActions";
import { getProbeValueForCharacteristic } from "../../state/probeSelectors";
import { readBleCharacteristic } from "../../steps/ble";
import { CHARACTERISTIC_WRITE_BEHAVIOR } from "../constants";
import type { Probe } from "../Probe";
import { DISPLAY_UNIT } from "./ids";

// Three ways to change the unit on the probe's own display.

const { DEFAULT, NO_RESPONSE } = CHARACTERISTIC_WRITE_BEHAVIOR;

const isFahrenheit = (unit: UnitType): boolean => unit === UNIT_TYPES.FAHRENHEIT;
export const letterOf = (unit: UnitType): string => (isFahrenheit(unit) ? "F" : "C");

const placeAt = ({ deviceUuid }: Probe) => ({
  deviceUuid,
  serviceUuid: DISPLAY_UNIT.service,
  characteristicUuid: DISPLAY_UNIT.characteristic,
});

const writeLetter = (probe: Probe, value: string) =>
  put(writeCharacteristic({ ...placeAt(probe), value, behavior: DEFAULT }));

/** Reads the unit on the display. There is no value if that fails; `isGone` says whether the connection has ended. */
function* readUnit({
  deviceUuid,
}: Probe): SagaGenerator<{ readonly isGone: boolean; readonly value?: string }> {
  const answer = yield* readBleCharacteristic(deviceUuid, DISPLAY_UNIT.service, DISPLAY_UNIT.characteristic);
  if (answer?.type === "BLE_READ_CHARACTERISTIC") return { isGone: false, value: answer.payload.value ?? "" };
  return { isGone: !answer || isConnectionOver(answer.type) };
}

/** For probes whose first byte is 1 for Fahrenheit. The other bytes have to stay. */
export function* changeUnitByte(probe: Probe, unit: UnitType): SagaGenerator<void> {
  const { value } = yield* readUnit(probe);
  const digit = isFahrenheit(unit) ? "1" : "0";
  if (value === undefined || value[1] === digit) return;
  yield* put(
    writeCharacteristic({
      ...placeAt(probe),
      value: `0${digit}${value.slice(2)}`,
      format: "hex",
      behavior: NO_RESPONSE,
    }),
  );
}

/** For probes that take the letter F or C. It is also written if it can't be read. */
export function* changeUnitLetter(probe: Probe, unit: UnitType): SagaGenerator<void> {
  const letter = letterOf(unit);
  const { isGone, value } = yield* readUnit(probe);
  if (!isGone && hex2Str(value) !== letter) yield* writeLetter(probe, letter);
}

/** Like `changeUnitLetter`, but compares with the last value that the probe has sent. */
export function* changeStoredUnitLetter(probe: Probe, unit: UnitType): SagaGenerator<void> {
  const letter = letterOf(unit);
  const { characteristic } = DISPLAY_UNIT;
  const stored = yield* select(getProbeValueForCharacteristic(characteristic));
  if (hex2Str(String(stored ?? "")).includes(letter)) return;
  yield* writeLetter(probe, letter);
  // Stored here, as the probe doesn't send it again.
  yield* put(storeCharacteristicValue(characteristic, str2Hex(letter)));
}

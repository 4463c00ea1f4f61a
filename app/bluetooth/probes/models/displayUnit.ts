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

// Three ways in which probes are told what their own display is to show.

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

/** Without a value when the read has failed. A probe that has gone is not written to either. */
function* readUnit({
  deviceUuid,
}: Probe): SagaGenerator<{ readonly isGone: boolean; readonly value?: string }> {
  const answer = yield* readBleCharacteristic(deviceUuid, DISPLAY_UNIT.service, DISPLAY_UNIT.characteristic);
  if (answer?.type === "BLE_READ_CHARACTERISTIC") return { isGone: false, value: answer.payload.value ?? "" };
  return { isGone: !answer || isConnectionOver(answer.type) };
}

/** A byte that is 1 for Fahrenheit, with others behind it that stay. */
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

/** A letter, which is written where it could not be read. */
export function* changeUnitLetter(probe: Probe, unit: UnitType): SagaGenerator<void> {
  const letter = letterOf(unit);
  const { isGone, value } = yield* readUnit(probe);
  if (!isGone && hex2Str(value) !== letter) yield* writeLetter(probe, letter);
}

/** The same by what the probe told last. */
export function* changeStoredUnitLetter(probe: Probe, unit: UnitType): SagaGenerator<void> {
  const letter = letterOf(unit);
  const { characteristic } = DISPLAY_UNIT;
  const stored = yield* select(getProbeValueForCharacteristic(characteristic));
  if (hex2Str(String(stored ?? "")).includes(letter)) return;
  yield* writeLetter(probe, letter);
  // The probe does not tell it again.
  yield* put(storeCharacteristicValue(characteristic, str2Hex(letter)));
}

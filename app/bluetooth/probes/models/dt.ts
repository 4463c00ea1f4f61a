import type { SagaGenerator } from "typed-redux-saga";
import { temperatureConverter, UNIT_TYPES } from "../../../listEngine/measurement";
import { hex2Str, str2Hex } from "../../../peripherals/hexText";
import { probeNames } from "../../../platform/bluetoothLowEnergy/kinds";
import type { ProbeDeviceConfig } from "../Probe";
import { changeStoredUnitLetter } from "./displayUnit";
import { RAW, SERIAL_NUMBER, TEMPERATURE } from "./ids";
import { tellValues } from "./tellValues";

export const fahrenheitStringToCelsius = (text: string): string =>
  temperatureConverter(`${text}°F`, UNIT_TYPES.CELSIUS).toFixed(1);

/** Reads a text with commas: the temperature is second, the serial number fifth, and the unit between them. */
function* parseDishTempCharacteristic(value: string): SagaGenerator<undefined> {
  const text = hex2Str(value);
  const [, temperature = "", , , serial = ""] = text.split(",");
  const isCelsius = text.includes(",C,");
  if (!isCelsius && !text.includes(",F,")) return;
  yield* tellValues({
    TEMPERATURE: `${isCelsius ? temperature : fahrenheitStringToCelsius(temperature)}°C`,
    // In the form of other probes.
    SERIAL: str2Hex(serial),
  });
}

export const DT_PROBE = probeNames.DT;

/** Measures the temperature in dish washers. */
export const dtProbe: ProbeDeviceConfig = {
  info: { name: DT_PROBE, manufacturer: "DT", model: "Dish temperature" },
  subscriptions: ["FLAG"],
  interactions: { TEMPERATURE, SERIAL: SERIAL_NUMBER, FLAG: RAW },
  characteristics: { [RAW.characteristic]: { parseValue: parseDishTempCharacteristic } },
  actions: { changeTemperatureDisplay: changeStoredUnitLetter },
};

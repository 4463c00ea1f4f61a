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

/** Text with commas: the temperature stands second, the serial number fifth, the unit between. */
function* parseDishTempCharacteristic(value: string): SagaGenerator<undefined> {
  const text = hex2Str(value);
  const [, temperature = "", , , serial = ""] = text.split(",");
  const isCelsius = text.includes(",C,");
  if (!isCelsius && !text.includes(",F,")) return;
  yield* tellValues({
    TEMPERATURE: `${isCelsius ? temperature : fahrenheitStringToCelsius(temperature)}°C`,
    // As other probes tell it.
    SERIAL: str2Hex(serial),
  });
}

export const DT_PROBE = probeNames.DT;

/** Goes through dish washers. */
export const dtProbe: ProbeDeviceConfig = {
  info: { name: DT_PROBE, manufacturer: "DT", model: "Dish temperature" },
  subscriptions: ["FLAG"],
  interactions: { TEMPERATURE, SERIAL: SERIAL_NUMBER, FLAG: RAW },
  characteristics: { [RAW.characteristic]: { parseValue: parseDishTempCharacteristic } },
  actions: { changeTemperatureDisplay: changeStoredUnitLetter },
};

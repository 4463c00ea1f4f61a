/*
 * Reads temperature, unit, state and serial number out of one hexadecimal text that the probe
 * sends. The model subscribes to FLAG alone, which stands for the raw characteristic. Its parser
 * hands the values it finds to tellValues and itself returns undefined, so that nothing is stored
 * for the raw text.
 */
import type { SagaGenerator } from "typed-redux-saga";
import { hex2Num } from "../../../peripherals/hexText";
import { probeNames } from "../../../platform/bluetoothLowEnergy/kinds";
import { CHARACTERISTIC_WRITE_BEHAVIOR } from "../constants";
import type { ProbeDeviceConfig } from "../Probe";
import { disconnect } from "../requests";
import { fahrenheitStringToCelsius } from "./dt";
import { DISPLAY_UNIT, RAW, SERIAL_NUMBER, TEMPERATURE } from "./ids";
import { tellValues } from "./tellValues";

// Positions in the value's text.
const STATUS_AT = 1;
const NORMAL = "1";
const UNIT_AT = 3;
const FAHRENHEIT = "1";
const TEMPERATURE_AT = 4;
const SERIAL_AT = 8;
/**
 * A shorter text gives a shorter serial number, as slice stops at its end.
 */
const SERIAL_LENGTH = 12;

function readTemperature(value: string): string {
  const field = value.slice(TEMPERATURE_AT, TEMPERATURE_AT + 3);
  // A last digit of 0 is left out: in 01001a0030383135 the field is 1a0, of which 1a gives 26.
  const degrees = String(hex2Num(field[2] === "0" ? field.slice(0, 2) : field));
  return `${value[UNIT_AT] === FAHRENHEIT ? fahrenheitStringToCelsius(degrees) : degrees}°C`;
}

function* parseBlueDotCharacteristic(value: string): SagaGenerator<undefined> {
  if (!value) return;
  // Any other status counts as sleep, and the rest of the text isn't read.
  if (value[STATUS_AT] !== NORMAL) yield* tellValues({ TEMPERATURE: "sleeping" });
  else
    yield* tellValues({
      TEMPERATURE: readTemperature(value),
      SERIAL: value.slice(SERIAL_AT, SERIAL_AT + SERIAL_LENGTH),
    });
}

export const BD_PROBE = probeNames.BD;

export const bdProbe: ProbeDeviceConfig = {
  info: { name: BD_PROBE, manufacturer: "BD", model: "Temperature" },
  configurations: [
    // The probe's display has kept the unit of its last use.
    {
      ...DISPLAY_UNIT,
      getPayload: (unit) => (unit === "FAHRENHEIT" ? "01" : "00"),
      format: "hex",
      behavior: CHARACTERISTIC_WRITE_BEHAVIOR.NO_RESPONSE,
    },
  ],
  subscriptions: ["FLAG"],
  interactions: { TEMPERATURE, SERIAL: SERIAL_NUMBER, FLAG: RAW },
  characteristics: { [RAW.characteristic]: { parseValue: parseBlueDotCharacteristic } },
  // A sleeping probe is disconnected, as its last value is no longer true.
  actions: { disconnect },
};

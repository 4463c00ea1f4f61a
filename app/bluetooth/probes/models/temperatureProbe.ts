import { reverseHex2Cel } from "../../../peripherals/hexText";
import type { ProbeDeviceConfig } from "../Probe";
import { SERIAL_NUMBER, TEMPERATURE } from "./ids";

/** The simplest probe: it sends its temperature by itself, and has a serial number. */
export const temperatureProbe = (name: string, manufacturer: string) =>
  ({
    info: { name, manufacturer, model: "Temperature" },
    readings: ["SERIAL"],
    subscriptions: ["TEMPERATURE"],
    interactions: { TEMPERATURE, SERIAL: SERIAL_NUMBER },
    characteristics: { [TEMPERATURE.characteristic]: { parseValue: reverseHex2Cel } },
  }) satisfies ProbeDeviceConfig;

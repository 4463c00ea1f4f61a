import { device } from "../platform/device";
import { NO_READING_VALUE } from "./constants";

type Missing = null | undefined;

/** The number on the hardware, without the zeros that fill up those of Bluetooth sensors. */
export const trimPaddedZeros = (id: string): string => id.replace(/^0+(?=.)/, "");

/** Whether a code, filled up like a stored number, can be one. */
export const isHex = (text: string): boolean => /^[\da-f]+$/i.test(text);

export const isValidName = (name: string): boolean => name.trim() !== "";

/** A new sensor has measured nothing yet. */
export const isSensorInitializing = (readings: readonly unknown[] | Missing): boolean => !readings?.length;

const ALWAYS_SHOWN = ["TIME", "TEMPERATURE", "AIR_TEMPERATURE", "FOOD_SIMULATION"];

/** All sensors measure the temperature. Whatever else a sensor does not tell has no row. */
export const canRenderEmptyReading = (readingType: string, value: unknown): boolean =>
  (value != null && value !== NO_READING_VALUE) || ALWAYS_SHOWN.includes(readingType);

/** Their cameras read no codes, so typing comes first there. */
export const isAmazonTablet = (): boolean => device.info.manufacturer.toLowerCase() === "amazon";

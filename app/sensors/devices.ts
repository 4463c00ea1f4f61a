import { device } from "../platform/device";
import { NO_READING_VALUE } from "./constants";

type Missing = null | undefined;

/** The number as the hardware shows it. Stored numbers of Bluetooth sensors are filled up with zeros. */
export const trimPaddedZeros = (id: string): string => id.replace(/^0+(?=.)/, "");

/** Whether a code can be the number of a sensor. */
export const isHex = (text: string): boolean => /^[\da-f]+$/i.test(text);

export const isValidName = (name: string): boolean => name.trim() !== "";

/** Whether the sensor is new: those have measured nothing yet. */
export const isSensorInitializing = (readings: readonly unknown[] | Missing): boolean => !readings?.length;

const ALWAYS_SHOWN = ["TIME", "TEMPERATURE", "AIR_TEMPERATURE", "FOOD_SIMULATION"];

/** Whether a reading gets a row without a value. The temperature does, since all sensors measure it. */
export const canRenderEmptyReading = (readingType: string, value: unknown): boolean =>
  (value != null && value !== NO_READING_VALUE) || ALWAYS_SHOWN.includes(readingType);

/** These tablets' cameras read no codes, so their screens ask for typing first. */
export const isAmazonTablet = (): boolean => device.info.manufacturer.toLowerCase() === "amazon";

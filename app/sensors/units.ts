import { NO_READING_VALUE, PERCENTAGE, TEMPERATURE_UNIT_SYMBOLS, type TemperatureScale } from "./constants";

// Temperatures are stored in degrees Celsius, in whatever scale people read them.

type Missing = null | undefined;

export const isTemperature = (readingType: string | Missing): boolean =>
  readingType === "TEMPERATURE" || readingType === "TEMPERATURE_SIMULATED";

/** Converts to the scale that people read. With `isRounded`, the value is rounded for display. */
export const celsiusToFahrenheit = (value: number, scale: TemperatureScale, isRounded = true): number => {
  const converted = scale === "CELSIUS" ? value : (value * 9) / 5 + 32;
  return isRounded ? Math.round(converted) : converted;
};

export const fahrenheitToCelsius = (value: number): number => ((value - 32) * 5) / 9;

export const getTemperatureUnitSymbol = (scale: TemperatureScale): string => TEMPERATURE_UNIT_SYMBOLS[scale];

export const getUnitForReadingType = (readingType: string | Missing, scale: TemperatureScale): string =>
  isTemperature(readingType) ? getTemperatureUnitSymbol(scale) : PERCENTAGE;

export const getValueForReadingType = (
  value: number | Missing,
  readingType: string | Missing,
  scale: TemperatureScale,
): number | null => {
  if (value == null) return null;
  return isTemperature(readingType) ? celsiusToFahrenheit(value, scale) : value;
};

export const noReadingCheck = (value: number | string | Missing, unit: string): string =>
  value == null || value === NO_READING_VALUE ? NO_READING_VALUE : `${value}${unit}`;

/** The unit that a rule is written in. */
export const getScenarioUnit = (
  readingType: string | Missing,
  scale: TemperatureScale,
): "C" | "F" | "PERCENT" | null => {
  if (isTemperature(readingType)) return scale === "CELSIUS" ? "C" : "F";
  return readingType === "HUMIDITY" || readingType === "BATTERY" ? "PERCENT" : null;
};

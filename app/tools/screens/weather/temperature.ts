export type TempUnit = "f" | "c";

export const fahrenheitToCelsius = (fahrenheit: number): number =>
  Math.round(((fahrenheit - 32) * 5) / 9) + 0;

/** A text is the service's own word, which no unit changes. */
export const formatTemperature = (value: number | string, unit: TempUnit): string =>
  typeof value === "string" ? value : `${unit === "c" ? fahrenheitToCelsius(value) : value}°`;

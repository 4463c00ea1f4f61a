export type TempUnit = "f" | "c";

const fahrenheitToCelsius = (fahrenheit: number): number => Math.round(((fahrenheit - 32) * 5) / 9) + 0;

/** A text comes from the weather service and is shown as it is. */
export const formatTemperature = (value: number | string | undefined, unit: TempUnit): string => {
  if (value === undefined) return "--";
  return typeof value === "string" ? value : `${unit === "c" ? fahrenheitToCelsius(value) : value}°`;
};

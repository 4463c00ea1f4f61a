export type TempUnit = "f" | "c";

const fahrenheitToCelsius = (fahrenheit: number): number => Math.round(((fahrenheit - 32) * 5) / 9) + 0;

/** A text is the service's own word, which no unit changes. */
export const formatTemperature = (value: number | string | undefined, unit: TempUnit): string => {
  if (value === undefined) return "--";
  return typeof value === "string" ? value : `${unit === "c" ? fahrenheitToCelsius(value) : value}°`;
};

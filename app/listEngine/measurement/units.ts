/** Identifiers of units, as item templates and probes name them. */
export const UNIT_TYPES = {
  FAHRENHEIT: "FAHRENHEIT",
  CELSIUS: "CELSIUS",
  /** Quality of frying oil: total polar materials in percent. */
  TPM: "TPM",
  PH: "PH",
  PERCENT: "PERCENT",
  PPM: "PPM",
  OUNCE: "OUNCE",
  POUND: "POUND",
  GRAM: "GRAM",
  KILOGRAM: "KILOGRAM",
} as const;
export type UnitType = keyof typeof UNIT_TYPES;

const unit = <Name extends UnitType>(string: Name, symbol: string) => ({ string, symbol });

/** `string` repeats the identifier, `symbol` is shown behind values. */
export const unitTypesEnums: { readonly [U in UnitType]: { readonly string: U; readonly symbol: string } } = {
  FAHRENHEIT: unit("FAHRENHEIT", "°F"),
  CELSIUS: unit("CELSIUS", "°C"),
  TPM: unit("TPM", "% TPM"),
  PH: unit("PH", "pH"),
  PERCENT: unit("PERCENT", "%"),
  PPM: unit("PPM", "ppm"),
  OUNCE: unit("OUNCE", "oz"),
  POUND: unit("POUND", "lb"),
  GRAM: unit("GRAM", "g"),
  KILOGRAM: unit("KILOGRAM", "kg"),
};

/** The symbol behind values; empty for an unknown unit. */
export const getUnitDisplayName = (unit: string | null | undefined): string =>
  unit && Object.hasOwn(unitTypesEnums, unit) ? unitTypesEnums[unit as UnitType].symbol : "";

const TEMPERATURE_UNIT_TYPES: readonly string[] = [UNIT_TYPES.FAHRENHEIT, UNIT_TYPES.CELSIUS];
export const isTemperatureUnit = (unit: string | null | undefined): boolean =>
  TEMPERATURE_UNIT_TYPES.includes(unit ?? "");

/** The units in which probes measure. */
export const PROBE_MEASUREMENT_UNIT_TYPES: readonly string[] = [...TEMPERATURE_UNIT_TYPES, UNIT_TYPES.TPM];

export const TEMPERATURE_UNIT_ICONS = {
  FAHRENHEIT: "temperature-fahrenheit",
  CELSIUS: "temperature-celsius",
  TPM: "oil",
} as const;

interface MeasuredItem {
  readonly itemTemplate?: { readonly unit?: string | null } | null;
}

export const isTypePh = (itemResult: MeasuredItem | null | undefined): boolean =>
  itemResult?.itemTemplate?.unit === UNIT_TYPES.PH;

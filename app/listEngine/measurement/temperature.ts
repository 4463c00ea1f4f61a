import { checkValueIsInRange } from "../../core/numbers/range";
import { UNIT_TYPES, unitTypesEnums } from "./units";

// A probe sends texts like "21.5°CS": the number, the unit, and a mark for what happened at the probe. A sensor sends
// bare numbers, in degrees Celsius.

export interface TemperatureReading {
  /** The text as it was received. */
  readonly original: string;
  /** NaN for a text without a number. */
  readonly value: number;
  readonly unit: typeof UNIT_TYPES.FAHRENHEIT | typeof UNIT_TYPES.CELSIUS;
  /** "S", "Z" or an empty text. */
  readonly mark: string;
}

const READING = /^\s*([-+]?(?:\d+\.?\d*|\.\d+)(?:e[-+]?\d+)?)\s*(?:°([CF])([SZ])?)?/;

export function parseTemperatureString(reading: string | number): TemperatureReading {
  const original = String(reading);
  const [, value, unit, mark = ""] = READING.exec(original) ?? [];
  return {
    original,
    value: value === undefined ? Number.NaN : Number(value),
    unit: unit === "F" ? UNIT_TYPES.FAHRENHEIT : UNIT_TYPES.CELSIUS,
    mark,
  };
}

/** Whether somebody has pressed the button on the probe. */
export const temperatureIsUserDispatched = (reading: string | number): boolean =>
  parseTemperatureString(reading).mark === "S";

/** Whether the probe says that the reading has settled and may be recorded. */
export const temperatureIsMFTOKToRecord = (reading: string | number): boolean =>
  parseTemperatureString(reading).mark === "Z";

const converterReturnTypeEnums = { FLOAT: "FLOAT", STRING: "STRING" } as const;
const { FLOAT, STRING } = converterReturnTypeEnums;

/** Drops the digits that come from binary arithmetic, as in 0.30000000000000004. */
const clean = (value: number): number => Number(value.toFixed(6));

function convert({ value, unit }: TemperatureReading, target: string): number {
  if (unit === target) return value;
  if (target === UNIT_TYPES.FAHRENHEIT) return clean((value * 9) / 5 + 32);
  if (target === UNIT_TYPES.CELSIUS) return clean(((value - 32) * 5) / 9);
  return value;
}

/** Converts a temperature, given as a number or a reading, to a unit. Units of other quantities change nothing. */
export function temperatureConverter(
  reading: string | number,
  unit: string | null | undefined,
  returnType?: typeof FLOAT,
): number;
export function temperatureConverter(
  reading: string | number,
  unit: string | null | undefined,
  returnType: typeof STRING,
): string;
export function temperatureConverter(
  reading: string | number,
  unit: string | null | undefined,
  returnType: keyof typeof converterReturnTypeEnums = FLOAT,
): number | string {
  const parsed = parseTemperatureString(reading);
  const value = convert(parsed, unit ?? parsed.unit);
  if (returnType === FLOAT) return value;
  const isFahrenheit = (unit ?? parsed.unit) === UNIT_TYPES.FAHRENHEIT;
  return `${value}${unitTypesEnums[isFahrenheit ? "FAHRENHEIT" : "CELSIUS"].symbol}${parsed.mark}`;
}

interface TemperatureRange {
  readonly type: "temperature";
  /** Null when the range has no bound on that side. */
  readonly min: number | null;
  readonly max: number | null;
  readonly unit: string | null;
}

/** Both bounds belong to the range. Without a unit the reading is compared as it is. */
export function isTemperatureInRange(
  reading: string | number,
  min: number | null | undefined,
  max: number | null | undefined,
  unit?: string | null,
): boolean {
  if (min == null && max == null) return false;
  const value = unit ? temperatureConverter(reading, unit, FLOAT) : parseTemperatureString(reading).value;
  return !Number.isNaN(value) && checkValueIsInRange(value, min ?? null, max ?? null);
}

export const isTemperatureInRanges = (
  reading: string | number,
  ranges: readonly TemperatureRange[],
): boolean => ranges.some(({ min, max, unit }) => isTemperatureInRange(reading, min, max, unit));

/** Temperatures at which food can be kept: cold or hot enough. */
export const FOOD_SAFETY_RANGES: readonly TemperatureRange[] = [
  { type: "temperature", min: null, max: 41, unit: UNIT_TYPES.FAHRENHEIT },
  { type: "temperature", min: 135, max: null, unit: UNIT_TYPES.FAHRENHEIT },
];

interface MeasurementTemplate {
  readonly unit?: string | null;
  readonly minValue?: number | null;
  readonly maxValue?: number | null;
  readonly minValue2?: number | null;
  readonly maxValue2?: number | null;
  readonly minValue3?: number | null;
  readonly maxValue3?: number | null;
}

/** The three ranges of a measurement item, in their order. */
export function getRangesForItemTemplate(itemTemplate: MeasurementTemplate): readonly TemperatureRange[] {
  const { unit = null, minValue, maxValue, minValue2, maxValue2, minValue3, maxValue3 } = itemTemplate;
  const bounds = [
    [minValue, maxValue],
    [minValue2, maxValue2],
    [minValue3, maxValue3],
  ];
  return bounds.map(([min, max]) => ({ type: "temperature", min: min ?? null, max: max ?? null, unit }));
}

import { checkValueIsInRange } from "../../core/numbers/range";
import { UNIT_TYPES, unitTypesEnums } from "./units";

// A probe sends texts like "21.5°CS": the number, the unit, and a mark for what happened at the probe. A sensor sends
// bare numbers, in degrees Celsius.

export interface TemperatureReading {
  /** As it was received. */
  readonly original: string;
  /** NaN for a text that holds no number. */
  readonly value: number;
  readonly unit: typeof UNIT_TYPES.FAHRENHEIT | typeof UNIT_TYPES.CELSIUS;
  /** "S" or "Z", or empty. */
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

/** Somebody pressed the probe's own button. */
export const temperatureIsUserDispatched = (reading: string | number): boolean =>
  parseTemperatureString(reading).mark === "S";

/** The probe says that the reading may be recorded. */
export const temperatureIsMFTOKToRecord = (reading: string | number): boolean =>
  parseTemperatureString(reading).mark === "Z";

const converterReturnTypeEnums = { FLOAT: "FLOAT", STRING: "STRING" } as const;
const { FLOAT, STRING } = converterReturnTypeEnums;

/** Without the noise of the last binary digits. */
const clean = (value: number): number => Number(value.toFixed(6));

function convert({ value, unit }: TemperatureReading, target: string): number {
  if (unit === target) return value;
  if (target === UNIT_TYPES.FAHRENHEIT) return clean((value * 9) / 5 + 32);
  if (target === UNIT_TYPES.CELSIUS) return clean(((value - 32) * 5) / 9);
  return value;
}

/** A temperature in the given unit, as a number or as a reading. Units that are no temperatures change nothing. */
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
  /** Null leaves a side open. */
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

/** Cold enough, or hot enough, to keep food. */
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

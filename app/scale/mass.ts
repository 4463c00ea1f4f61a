import { round } from "../core/expression";
import { convert } from "../core/numbers/mass";

/** In which scales weigh, and in which people read a weight. */
export const MASS_UNITS = ["kg", "g", "mg", "lb", "oz", "ct", "dr", "tol"] as const;
export type MassUnit = (typeof MASS_UNITS)[number];

export const isMassUnit = (text: string): text is MassUnit =>
  (MASS_UNITS as readonly string[]).includes(text);

/** A mass in one unit. Labels know units that no scale has. */
export interface MassQuantity {
  readonly value: number;
  readonly unit: string;
  readonly as: (unit: string) => MassQuantity;
  readonly subtract: (value: number, unit: string) => MassQuantity;
  /** What the way from one unit to another adds is no difference. */
  readonly equals: (value: number, unit: string) => boolean;
  /** All decimals without a precision. */
  readonly format: (precision?: number) => string;
}

const TOLERANCE = 1e-9;

/** Without the minus sign of "-0.00". */
const formatAmount = (value: number, precision: number): string =>
  (round(value, precision) || 0).toFixed(precision);

export const mass = (value: number, unit: string): MassQuantity => {
  const inUnit = (other: number, otherUnit: string) => convert(other).from(otherUnit).to(unit);
  return {
    value,
    unit,
    as: (other) => mass(convert(value).from(unit).to(other), other),
    subtract: (other, otherUnit) => mass(value - inUnit(other, otherUnit), unit),
    equals: (other, otherUnit) =>
      Math.abs(value - inUnit(other, otherUnit)) <= TOLERANCE * Math.max(1, Math.abs(value)),
    format: (precision) => (precision === undefined ? String(value) : formatAmount(value, precision)),
  };
};

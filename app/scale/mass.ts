import { round } from "../core/expression";
import { convert } from "../core/numbers/mass";

/** Units in which scales weigh and people can have weights shown. */
export const MASS_UNITS = ["kg", "g", "mg", "lb", "oz", "ct", "dr", "tol"] as const;
export type MassUnit = (typeof MASS_UNITS)[number];

export const isMassUnit = (text: string): text is MassUnit =>
  (MASS_UNITS as readonly string[]).includes(text);

/** A mass in one unit. Its name is any text, since labels know units that no scale has. */
export interface MassQuantity {
  readonly value: number;
  readonly unit: string;
  readonly as: (unit: string) => MassQuantity;
  readonly subtract: (value: number, unit: string) => MassQuantity;
  /** Ignores the rounding errors of converting between units. */
  readonly equals: (value: number, unit: string) => boolean;
  /** Shows all decimals if no precision is given. */
  readonly format: (precision?: number) => string;
}

const TOLERANCE = 1e-9;

/** Rounding a small negative number gives "-0.00", which would look wrong. */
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

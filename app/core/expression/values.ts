import { parseNumber } from "../numbers/numberText";

export type Value = number | string | boolean;
export type Evaluate = () => Value;

export class ExpressionError extends Error {
  override readonly name = "ExpressionError";
}

/** Typed numbers are texts, with a comma or a point before their decimals. NaN for what is no number. */
export const readNumber = (value: Value): number => {
  if (typeof value === "number") return value;
  if (typeof value === "boolean" || value.trim() === "") return Number.NaN;
  return parseNumber(value);
};

export function toNumber(value: Value): number {
  const number = typeof value === "boolean" ? Number(value) : readNumber(value);
  if (Number.isNaN(number)) throw new ExpressionError(`"${value}" is no number`);
  return number;
}

/** 0.1 + 0.2 is the same as 0.3, whatever binary fractions add far behind the point. */
export const isSameNumber = (one: number, other: number): boolean => Math.abs(one - other) < 1e-7;

/** The number without what binary fractions add to it: 0.3 for 0.1 + 0.2, and 21.84 for 1421.84 - 1400. */
export const tidy = (value: number): number =>
  Number.isInteger(value) ? value : Number(Number(value.toPrecision(15)).toFixed(7));

export const writeNumber = (value: number): string => String(tidy(value));

export const toText = (value: Value): string => {
  if (typeof value === "number") return writeNumber(value);
  return typeof value === "boolean" ? String(value).toUpperCase() : value;
};

/** Halves go away from zero, also those that have no exact binary form: 1.005 is 1.01. */
export function round(value: number, places = 0, toWhole: (value: number) => number = Math.round): number {
  const factor = 10 ** places;
  return (Math.sign(value) * toWhole(tidy(Math.abs(value) * factor))) / factor;
}

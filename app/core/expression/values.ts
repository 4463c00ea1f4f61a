export type Value = number | string | boolean;
export type Evaluate = () => Value;

export class ExpressionError extends Error {
  override readonly name = "ExpressionError";
}

export function toNumber(value: Value): number {
  if (typeof value === "number") return value;
  if (typeof value === "boolean") return value ? 1 : 0;
  const number = value.trim() === "" ? Number.NaN : Number(value);
  if (Number.isNaN(number)) throw new ExpressionError(`"${value}" is no number`);
  return number;
}

/** 0.3 for 0.1 + 0.2: without what binary fractions add far behind the point. */
export const writeNumber = (value: number): string =>
  String(Number.isInteger(value) ? value : Number(value.toPrecision(15)));

export const toText = (value: Value): string => {
  if (typeof value === "number") return writeNumber(value);
  return typeof value === "boolean" ? String(value).toUpperCase() : value;
};

/** Halves go away from zero, also those that have no exact binary form: 1.005 is 1.01. */
export function round(value: number, places = 0, toWhole: (value: number) => number = Math.round): number {
  const factor = 10 ** places;
  const scaled = Number((Math.abs(value) * factor).toPrecision(15));
  return (Math.sign(value) * toWhole(scaled)) / factor;
}

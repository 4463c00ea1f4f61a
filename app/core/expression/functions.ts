import {
  type Evaluate,
  ExpressionError,
  isSameNumber,
  round,
  tidy,
  toNumber,
  toText,
  type Value,
} from "./values";

/** Gets its arguments unevaluated, so that what IF leaves out can do no harm. */
type Callable = (given: readonly Evaluate[]) => Value;

const numbers =
  (calculate: (...values: readonly number[]) => number): Callable =>
  (given) => {
    const result = calculate(...given.map((value) => toNumber(value())));
    if (!Number.isFinite(result)) throw new ExpressionError("No such number");
    return result;
  };

const sum = (...values: readonly number[]): number => values.reduce((total, value) => total + value, 0);
const isTrue = (value: Evaluate): boolean => !isSameNumber(toNumber(value()), 0);

export const functions: Readonly<Record<string, Callable>> = {
  ABS: numbers((value = Number.NaN) => Math.abs(value)),
  AND: (given) => given.every(isTrue),
  AVERAGE: numbers((...values) => sum(...values) / values.length),
  CONCATENATE: (given) => given.map((value) => toText(value())).join(""),
  IF: ([condition = () => false, whenTrue = () => true, otherwise = () => false]) =>
    isTrue(condition) ? whenTrue() : otherwise(),
  INT: numbers((value = Number.NaN) => Math.floor(tidy(value))),
  MAX: numbers((...values) => Math.max(...values)),
  MIN: numbers((...values) => Math.min(...values)),
  MOD: numbers((value = Number.NaN, divisor = 0) => value - divisor * Math.floor(tidy(value / divisor))),
  NOT: ([value = () => false]) => !isTrue(value),
  OR: (given) => given.some(isTrue),
  POWER: numbers((value = Number.NaN, exponent = 1) => value ** exponent),
  PRODUCT: numbers((...values) => values.reduce((total, value) => total * value, 1)),
  ROUND: numbers((value = Number.NaN, places = 0) => round(value, places)),
  ROUNDDOWN: numbers((value = Number.NaN, places = 0) => round(value, places, Math.floor)),
  ROUNDUP: numbers((value = Number.NaN, places = 0) => round(value, places, Math.ceil)),
  SQRT: numbers((value = Number.NaN) => Math.sqrt(value)),
  SUM: numbers(sum),
};

/** Compares an answer with the value of a condition, in the order of the stored operator numbers. */
const OPERATORS = {
  GREATER_THAN: (answer: number, value: number) => answer > value,
  LESS_THAN: (answer: number, value: number) => answer < value,
  EQUAL_TO: (answer: number, value: number) => answer === value,
  GREATER_THAN_OR_EQUAL_TO: (answer: number, value: number) => answer >= value,
  LESS_THAN_OR_EQUAL_TO: (answer: number, value: number) => answer <= value,
  NOT_EQUAL_TO: (answer: number, value: number) => answer !== value,
} as const;

type OperatorType = keyof typeof OPERATORS;
export const OPERATOR_TYPES_RAW = Object.keys(OPERATORS) as readonly OperatorType[];

/** Never holds for an operator that nobody knows. A text has an order among numbers, but equals none. */
export const compare = (
  answer: number,
  operator: string | null | undefined,
  value: number | string,
): boolean =>
  Object.hasOwn(OPERATORS, operator ?? "") && OPERATORS[operator as OperatorType](answer, value as number);

/**
 * Compares an answer with the value in a condition. Conditions are stored with the place of their operator in this
 * list.
 */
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

/** False for an unknown operator. A text is greater or less than a number as usual, but never equal to one. */
export const compare = (
  answer: number,
  operator: string | null | undefined,
  value: number | string,
): boolean =>
  Object.hasOwn(OPERATORS, operator ?? "") && OPERATORS[operator as OperatorType](answer, value as number);

export const OPERATORS = ["÷", "×", "−", "+"] as const;
type Operator = (typeof OPERATORS)[number];
export type Key = Operator | "=" | "C" | "⌫" | "±" | "%" | "." | `${number}`;

interface Calculation {
  /** The number as it was typed, or the result. */
  readonly shown: string;
  /** The number before the operator. */
  readonly left: number | null;
  readonly operator: Operator | null;
  /** The next digit begins a new number. */
  readonly isComplete: boolean;
  /** The operator was pressed last, so the number before it is still shown. */
  readonly isOperatorLast: boolean;
  /** For "=" pressed again: 2 + 3 = = gives 8. */
  readonly repeated: { readonly operator: Operator; readonly right: number } | null;
}

export const initialCalculation: Calculation = {
  shown: "0",
  left: null,
  operator: null,
  isComplete: true,
  isOperatorLast: false,
  repeated: null,
};

const MOST_DIGITS = 12;
/** Shown when there is no result, such as after a division by zero. */
const NO_RESULT = "–";

const operate = (left: number, operator: Operator, right: number): number =>
  ({ "÷": left / right, "×": left * right, "−": left - right, "+": left + right })[operator];

/** Rounds away the errors of binary fractions, so that 0.1 + 0.2 gives 0.3. */
const toText = (value: number): string =>
  Number.isFinite(value) ? String(Number(value.toPrecision(MOST_DIGITS)) + 0) : NO_RESULT;

const numberOf = ({ shown }: Calculation): number => Number(shown);

function type(state: Calculation, key: string): Calculation {
  const before = state.isComplete ? "0" : state.shown;
  if (key === "." && before.includes(".")) return { ...state, isComplete: false };
  if (key !== "." && before.replaceAll(/\D/g, "").length >= MOST_DIGITS) return state;
  const shown = before === "0" && key !== "." ? key : before + key;
  return { ...state, shown, isComplete: false, isOperatorLast: false, repeated: null };
}

function chooseOperator(state: Calculation, operator: Operator): Calculation {
  // An operator right after another one replaces it.
  const isPending = state.left !== null && state.operator !== null && !state.isOperatorLast;
  const shown = isPending ? toText(operate(state.left, state.operator, numberOf(state))) : state.shown;
  if (shown === NO_RESULT) return { ...initialCalculation, shown };
  return { shown, left: Number(shown), operator, isComplete: true, isOperatorLast: true, repeated: null };
}

function finish(state: Calculation): Calculation {
  const { left, operator, repeated } = state;
  const next = operator !== null ? { operator, right: numberOf(state) } : repeated;
  if (!next || state.shown === NO_RESULT) return { ...state, isComplete: true };
  const shown = toText(operate(left ?? numberOf(state), next.operator, next.right));
  return { ...initialCalculation, shown, repeated: next };
}

const change = (state: Calculation, shown: string): Calculation => ({ ...state, shown });

/** Changes the text, not the number, so that typing can go on: "1.0" becomes "-1.0", then "-1.05". */
const negate = ({ shown }: Calculation): string => {
  if (Number(shown) === 0) return shown;
  return shown.startsWith("-") ? shown.slice(1) : `-${shown}`;
};

/** After + or −, percent are those of the first number: 200 + 10 % adds 20. */
function takePercent({ shown, left, operator }: Calculation): string {
  const whole = operator === "+" || operator === "−" ? (left ?? 1) : 1;
  return toText((whole * Number(shown)) / 100);
}

/** Works like a pocket calculator: each operation is done at once, so × does not go before +. */
export function press(state: Calculation, key: Key): Calculation {
  if (key === "C") return initialCalculation;
  const current = state.shown === NO_RESULT ? initialCalculation : state;
  if (OPERATORS.some((operator) => operator === key)) return chooseOperator(current, key as Operator);
  switch (key) {
    case "=":
      return finish(current);
    case "±":
      return change(current, negate(current));
    case "%":
      return { ...current, shown: takePercent(current), isComplete: true, isOperatorLast: false };
    case "⌫": {
      const rest = current.shown.slice(0, -1);
      return current.isComplete ? current : change(current, rest === "" || rest === "-" ? "0" : rest);
    }
    default:
      return type(current, key);
  }
}

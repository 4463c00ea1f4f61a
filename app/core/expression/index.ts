import { getErrorMessage } from "../text/errorMessage";
import { functions } from "./functions";
import { type Token, tokenize } from "./tokens";
import {
  type Evaluate,
  ExpressionError,
  isSameNumber,
  readNumber,
  toNumber,
  toText,
  type Value,
} from "./values";

export { toName, tokenize, TokenType } from "./tokens";
export type { Value } from "./values";
export { round, tidy, writeNumber } from "./values";

// The expressions that people write in formulas, as spreadsheets read them. Text becomes a small tree of functions
// and never script code.

/** What an expression may name beside the functions that all have. */
interface Scope {
  /** Nothing for a name that stands for nothing. */
  readonly getVariable?: (name: string) => Value | undefined;
  /** By their names in capitals. */
  readonly functions?: ReadonlyMap<string, (values: readonly Value[]) => Value>;
}

type Operator = (left: Value, right: Value) => Value;

const orderTexts = (left: Value, right: Value): number => {
  const [a, b] = [toText(left).toLowerCase(), toText(right).toLowerCase()];
  return a === b ? 0 : a < b ? -1 : 1;
};

const order = (left: Value, right: Value): number => {
  const [a, b] = [readNumber(left), readNumber(right)];
  if (isSameNumber(a, b)) return 0;
  return Number.isNaN(a - b) ? orderTexts(left, right) : a - b;
};

/** A typed number equals the number that it says, but two texts have to read the same: lot 007 isn't lot 7. */
const isEqual = (left: Value, right: Value): boolean =>
  (typeof left === "string" && typeof right === "string" ? orderTexts : order)(left, right) === 0;

const divide = (left: number, right: number): number => {
  if (right === 0) throw new ExpressionError("Division by zero");
  return left / right;
};

/** Each level binds tighter than the one before. A sign before a number binds tightest: -3^2 is 9. */
const LEVELS: readonly Readonly<Record<string, Operator>>[] = [
  {
    "=": isEqual,
    "<>": (left, right) => !isEqual(left, right),
    "<": (left, right) => order(left, right) < 0,
    ">": (left, right) => order(left, right) > 0,
    "<=": (left, right) => order(left, right) <= 0,
    ">=": (left, right) => order(left, right) >= 0,
  },
  { "&": (left, right) => toText(left) + toText(right) },
  {
    "+": (left, right) => toNumber(left) + toNumber(right),
    "-": (left, right) => toNumber(left) - toNumber(right),
  },
  {
    "*": (left, right) => toNumber(left) * toNumber(right),
    "/": (left, right) => divide(toNumber(left), toNumber(right)),
  },
  { "^": (left, right) => toNumber(left) ** toNumber(right) },
];

class Reader {
  private at = 0;

  constructor(
    private readonly tokens: readonly Token[],
    private readonly scope: Scope,
  ) {}

  read(): Evaluate {
    const value = this.level(0);
    const rest = this.tokens[this.at];
    if (rest) throw new ExpressionError(`Unexpected "${rest.value}"`);
    return value;
  }

  private takeSign(...signs: readonly string[]): string | undefined {
    const token = this.tokens[this.at];
    if (token?.type !== "Sign" || !signs.includes(token.value)) return undefined;
    this.at += 1;
    return token.value;
  }

  private level(depth: number): Evaluate {
    const operators = LEVELS[depth];
    if (!operators) return this.signed();
    let value = this.level(depth + 1);
    for (;;) {
      const operate = operators[this.takeSign(...Object.keys(operators)) ?? ""];
      if (!operate) return value;
      const [left, right] = [value, this.level(depth + 1)];
      value = () => operate(left(), right());
    }
  }

  private signed(): Evaluate {
    const sign = this.takeSign("-", "+");
    if (sign) {
      const value = this.signed();
      return () => (sign === "-" ? -toNumber(value()) : toNumber(value()));
    }
    let value = this.single();
    while (this.takeSign("%")) {
      const whole = value;
      value = () => toNumber(whole()) / 100;
    }
    return value;
  }

  private single(): Evaluate {
    const token = this.tokens[this.at++];
    if (token?.type === "Number") return () => Number(token.value);
    if (token?.type === "Text") return () => token.value;
    if (token?.type === "Constant") return () => token.value.toUpperCase() === "TRUE";
    if (token?.type === "Symbol") return this.symbol(token.value);
    if (token?.type === "Function") return this.call(token.value);
    if (token?.value !== "(") throw new ExpressionError(`Unexpected "${token?.value ?? "end"}"`);
    const value = this.level(0);
    this.close();
    return value;
  }

  private symbol(name: string): Evaluate {
    return () => {
      const value = this.scope.getVariable?.(name);
      if (value === undefined) throw new ExpressionError(`Unknown name "${name}"`);
      return value;
    };
  }

  private call(name: string): Evaluate {
    const key = name.toUpperCase();
    const given = this.list();
    const own = this.scope.functions?.get(key);
    if (own) return () => own(given.map((value) => value()));
    const call = Object.hasOwn(functions, key) ? functions[key] : undefined;
    if (!call) throw new ExpressionError(`Unknown name "${name}"`);
    return () => call(given);
  }

  /** What stands in the brackets of a call. */
  private list(): readonly Evaluate[] {
    const given: Evaluate[] = [];
    this.takeSign("(");
    if (this.takeSign(")")) return given;
    do {
      given.push(this.level(0));
    } while (this.takeSign(","));
    this.close();
    return given;
  }

  private close(): void {
    if (!this.takeSign(")")) throw new ExpressionError('Missing ")"');
  }
}

type Parsed =
  | { readonly result: Value; readonly error: null }
  | { readonly result: null; readonly error: string };

/** What an expression comes to. Never throws. */
export function parse(expression: string, scope: Scope = {}): Parsed {
  try {
    return { result: new Reader(tokenize(expression), scope).read()(), error: null };
  } catch (error) {
    return { result: null, error: getErrorMessage(error) };
  }
}

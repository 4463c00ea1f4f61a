import { getErrorMessage } from "../text/errorMessage";
import { functions } from "./functions";
import { type Evaluate, ExpressionError, toNumber, toText, type Value } from "./values";

export type { Value } from "./values";
export { round } from "./values";

// The expressions that people write in formulas, as spreadsheets read them. Text becomes a small tree of functions
// and never script code.

const TOKEN =
  /\s*(?:(\d+\.?\d*(?:[eE][-+]?\d+)?|\.\d+(?:[eE][-+]?\d+)?)|"((?:[^"]|"")*)"|([A-Za-z_]\w*)|(<=|>=|<>|[-+*/^&%=<>(),]))/y;

interface Token {
  readonly kind: "number" | "text" | "name" | "sign";
  readonly text: string;
}

function tokenize(source: string): readonly Token[] {
  const tokens: Token[] = [];
  const text = source.trimEnd();
  TOKEN.lastIndex = 0;
  while (TOKEN.lastIndex < text.length) {
    const at = TOKEN.lastIndex;
    const match = TOKEN.exec(text);
    if (!match) throw new ExpressionError(`Unexpected "${text.slice(at).trim().charAt(0)}"`);
    const [, number, quoted, name, sign = ""] = match;
    if (number !== undefined) tokens.push({ kind: "number", text: number });
    else if (quoted !== undefined) tokens.push({ kind: "text", text: quoted.replaceAll('""', '"') });
    else if (name !== undefined) tokens.push({ kind: "name", text: name.toUpperCase() });
    else tokens.push({ kind: "sign", text: sign });
  }
  return tokens;
}

type Operator = (left: Value, right: Value) => Value;

const order = (left: Value, right: Value): number => {
  if (typeof left === "number" && typeof right === "number") return left - right;
  const [a, b] = [toText(left).toLowerCase(), toText(right).toLowerCase()];
  return a === b ? 0 : a < b ? -1 : 1;
};

const divide = (left: number, right: number): number => {
  if (right === 0) throw new ExpressionError("Division by zero");
  return left / right;
};

/** Each level binds tighter than the one before. A sign before a number binds tightest: -3^2 is 9. */
const LEVELS: readonly Readonly<Record<string, Operator>>[] = [
  {
    "=": (left, right) => order(left, right) === 0,
    "<>": (left, right) => order(left, right) !== 0,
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

  constructor(private readonly tokens: readonly Token[]) {}

  read(): Evaluate {
    const value = this.level(0);
    const rest = this.tokens[this.at];
    if (rest) throw new ExpressionError(`Unexpected "${rest.text}"`);
    return value;
  }

  private takeSign(...signs: readonly string[]): string | undefined {
    const token = this.tokens[this.at];
    if (token?.kind !== "sign" || !signs.includes(token.text)) return undefined;
    this.at += 1;
    return token.text;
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
    if (token?.kind === "number") return () => Number(token.text);
    if (token?.kind === "text") return () => token.text;
    if (token?.kind === "name") return this.named(token.text);
    if (token?.text !== "(") throw new ExpressionError(`Unexpected "${token?.text ?? "end"}"`);
    const value = this.level(0);
    this.close();
    return value;
  }

  private named(name: string): Evaluate {
    if (name === "TRUE" || name === "FALSE") return () => name === "TRUE";
    const call = Object.hasOwn(functions, name) ? functions[name] : undefined;
    if (!call || !this.takeSign("(")) throw new ExpressionError(`Unknown name "${name}"`);
    const given: Evaluate[] = [];
    if (this.takeSign(")")) return () => call(given);
    do {
      given.push(this.level(0));
    } while (this.takeSign(","));
    this.close();
    return () => call(given);
  }

  private close(): void {
    if (!this.takeSign(")")) throw new ExpressionError('Missing ")"');
  }
}

type Parsed =
  | { readonly result: Value; readonly error: null }
  | { readonly result: null; readonly error: string };

/** What an expression comes to. Never throws. */
export function parse(expression: string): Parsed {
  try {
    return { result: new Reader(tokenize(expression)).read()(), error: null };
  } catch (error) {
    return { result: null, error: getErrorMessage(error) };
  }
}

import { enumOf } from "../records/enumOf";

export const TokenType = enumOf("Number", "Text", "Constant", "Function", "Symbol", "Sign", "Unknown");
export type TokenType = keyof typeof TokenType;

export interface Token {
  readonly type: TokenType;
  readonly value: string;
}

/** Letters of all languages, "_" and, from the second on, digits. */
const NAME = "[^\\s\\d!-/:-@[-^`{-~][^\\s!-/:-@[-^`{-~]*";

const TOKEN = new RegExp(
  [
    "\\s*(?:(\\d+\\.?\\d*(?:[eE][-+]?\\d+)?|\\.\\d+(?:[eE][-+]?\\d+)?)",
    '"((?:[^"]|"")*)"',
    `(${NAME})(?=(\\s*\\()?)`,
    "(<=|>=|<>|[-+*/^&%=<>(),])",
    "(\\S))",
  ].join("|"),
  "y",
);

const typeOfName = (name: string): TokenType => (/^(?:true|false)$/i.test(name) ? "Constant" : "Symbol");

/** The parts of an expression. Symbols name variables. */
export function tokenize(expression: string): readonly Token[] {
  const tokens: Token[] = [];
  const text = expression.trimEnd();
  TOKEN.lastIndex = 0;
  while (TOKEN.lastIndex < text.length) {
    const [, number, quoted, name, bracket, sign, unknown = ""] = TOKEN.exec(text) ?? [];
    if (number !== undefined) tokens.push({ type: "Number", value: number });
    else if (quoted !== undefined) tokens.push({ type: "Text", value: quoted.replaceAll('""', '"') });
    else if (name !== undefined) tokens.push({ type: bracket ? "Function" : typeOfName(name), value: name });
    else if (sign !== undefined) tokens.push({ type: "Sign", value: sign });
    else tokens.push({ type: "Unknown", value: unknown });
  }
  return tokens;
}

/** A name for use in expressions, from words that people wrote. */
export const toName = (words: string): string =>
  words
    .trim()
    .replace(/[\s!-/:-@[-^`{-~]/g, "_")
    .replace(/^(?=\d)/, "_");

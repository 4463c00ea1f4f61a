import { escapeHtml } from "../platform/escapeHtml";
import { createListeners } from "../platform/listeners";

/** A text in the singular and in the plural; `count` chooses. */
interface PluralText {
  readonly one: string;
  readonly other: string;
}

type Values = Readonly<Record<string, string | number>>;

/** Markup that is safe to draw: the text in it and all plain values are escaped. */
type Html = string & { readonly isHtml: true };

/**
 * The first wrapper goes around what the text has between single asterisks, the second around what is between double
 * ones. Each is markup, with "$1" for the span.
 */
interface Wrappers {
  readonly wrappers: readonly string[];
}
type AnyValues = Readonly<Record<string, string | number | readonly string[]>>;

/** From the English text to its translation. Texts with a plural stand under their `other` form. */
export type TranslationTable = Readonly<Record<string, string | PluralText>>;

let language = "en";
let table: TranslationTable = {};
const languageChanges = createListeners<string>();

export const getTranslationLanguage = (): string => language;
/** English where the language has no texts of its own yet. */
export const getTextLanguage = (): string => (Object.keys(table).length > 0 ? language : "en");
export const onLanguageChange = languageChanges.add;

export const setTranslationTable = (code: string, translations: TranslationTable): void => {
  language = code;
  table = translations;
  languageChanges.tell(code);
};

/** What `write` gives while texts and their dates are in English. */
export function inEnglish(write: () => string): string {
  const own = table;
  table = {};
  try {
    return write();
  } finally {
    table = own;
  }
}

const PLACEHOLDER = /%(h?)\{(\w+)\}|\{\{(\w+)\}\}/g;

const fill = (
  text: string,
  values: AnyValues,
  write: (value: AnyValues[string]) => string = String,
): string =>
  text.replace(
    PLACEHOLDER,
    (placeholder, isHtml: string | undefined, percent: string | undefined, braces: string | undefined) => {
      const value = values[percent ?? braces ?? ""];
      if (value == null) return placeholder;
      return isHtml ? String(value) : write(value);
    },
  );

const wrap = (text: string, wrappers: readonly string[]): string =>
  text.replace(
    /(\*{1,2})(.+?)\1/gs,
    (span, stars: string, inside: string) =>
      wrappers[stars.length - 1]?.replaceAll("$1", () => inside) ?? span,
  );

const compose = (text: string, values: AnyValues & Partial<Wrappers>) =>
  values.wrappers || text.includes("%h{")
    ? fill(wrap(escapeHtml(text), values.wrappers ?? []), values, escapeHtml)
    : fill(text, values);

/**
 * The text in the current language. Its key is the English text itself, which is also what shows where a language
 * has no entry: `t("Welcome %{firstName}", { firstName })`. A value that is markup stands as "%h{name}".
 */
export function t(text: string, values: AnyValues & Wrappers): Html;
export function t(text: `${string}%h{${string}`, values: Values): Html;
export function t(text: string, values?: Values): string;
export function t(text: PluralText, values: Values & { readonly count: number }): string;
export function t(text: string | PluralText, values: AnyValues & Partial<Wrappers> = {}): string {
  const choose = (found: string | PluralText) =>
    typeof found === "string" ? found : values.count === 1 ? found.one : found.other;
  // New texts stand in the tables before anybody has translated them.
  const translated = choose(table[typeof text === "string" ? text : text.other] ?? "");
  return compose(translated || choose(text), values);
}

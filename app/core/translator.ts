import { createListeners } from "../platform/listeners";

/** A text in the singular and in the plural; `count` chooses. */
export interface PluralText {
  readonly one: string;
  readonly other: string;
}

type Values = Readonly<Record<string, string | number>>;
/** From the English text to its translation. Texts with a plural stand under their `other` form. */
export type TranslationTable = Readonly<Record<string, string | PluralText>>;

let language = "en";
let table: TranslationTable = {};
const languageChanges = createListeners<string>();

export const getTranslationLanguage = (): string => language;
export const onLanguageChange = languageChanges.add;

export const setTranslationTable = (code: string, translations: TranslationTable): void => {
  language = code;
  table = translations;
  languageChanges.tell(code);
};

const PLACEHOLDER = /%\{(\w+)\}|\{\{(\w+)\}\}/g;

const fill = (text: string, values: Values): string =>
  text.replace(PLACEHOLDER, (placeholder, percent: string | undefined, braces: string | undefined) =>
    String(values[percent ?? braces ?? ""] ?? placeholder),
  );

/**
 * The text in the current language. Its key is the English text itself, which is also what shows where a language
 * has no entry: `t("Welcome %{firstName}", { firstName })`.
 */
export function t(text: string, values?: Values): string;
export function t(text: PluralText, values: Values & { readonly count: number }): string;
export function t(text: string | PluralText, values: Values = {}): string {
  const translated = table[typeof text === "string" ? text : text.other] ?? text;
  if (typeof translated === "string") return fill(translated, values);
  return fill(values.count === 1 ? translated.one : translated.other, values);
}

import { getTranslationLanguage, t } from "../translator";

export const isNullOrWhitespace = (value: unknown): boolean =>
  value === null || value === undefined || (typeof value === "string" && value.trim() === "");

export const tryToLowerCase = <Value>(value: Value): Value | string =>
  typeof value === "string" ? value.toLowerCase() : value;

export const capitalize = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/** In lower case, without its dot. */
export const getFileExtension = (name: string | null | undefined): string =>
  name?.split(".").at(-1)?.toLowerCase() ?? "";

/** With the en dash that typesetters use for a minus. */
export const numberToString = (value: number, digits = 0): string =>
  value < 0 ? `–${Math.abs(value).toFixed(digits)}` : value.toFixed(digits);

/** What is no number passes as it is: reports write "--" where nothing was counted. */
export const toPercentage = (percentage: number | string): string =>
  Number.isNaN(Number(percentage)) ? String(percentage) : t("%{percentage} %", { percentage });

const LIST_DELIMITERS: Readonly<Record<string, string>> = { "zh-cn": "、" };

export const getDelimitedList = (items: readonly string[]): string =>
  items.join(LIST_DELIMITERS[getTranslationLanguage()] ?? ", ");

/** The first of them, and how many more there are. */
export const getAbbreviatedDelimitedList = (items: readonly string[], count: number): string => {
  const delimitedList = getDelimitedList(items.slice(0, count));
  const remaining = items.length - count;
  return remaining > 0
    ? t("%{delimitedList}... +%{remaining} more", { delimitedList, remaining })
    : delimitedList;
};

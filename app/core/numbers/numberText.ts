import { t } from "../translator";

/** Many keyboards have a comma for the point. For numbers that never reach a thousand, such as the size of a label. */
export const withDecimalPoint = (text: string): string =>
  text.includes(".") ? text : text.replaceAll(",", ".");

/** Leaves out what no number is written with, such as letters, or a minus after the beginning. */
export const keepNumeric = (text: string): string => text.replaceAll(/[^\d.,'’\s-]|(?<=\S)-/g, "");

/** Digits, perhaps with a minus that somebody has typed first. */
export const isWhole = (text: string): boolean => /^-?\d*$/.test(text);

const WITH_ONE_MARK = /^-?\d*[.,]?\d*$/;
/** The thousands are divided by one mark, and the decimals begin with another. */
const WITH_THOUSANDS = /^-?\d{1,3}(?:([.,'’\s])\d{3})(?:\1\d{3})*(?:(?!\1)[.,]\d*)?$/;
const IN_TWO_WAYS = /^-?[1-9]\d{0,2},\d{3}$/;

/**
 * The typed number with no mark but the point before its decimals: "1,250.5", "1.250,5" and "1 250,5" are all "1250.5".
 * Null for what can be read in two ways, as "1,250", or in none. A point alone always begins the decimals, as it does on
 * our pads and on scales.
 */
export const toPlainNumber = (typed: string): string | null => {
  const text = typed.trim();
  if (IN_TWO_WAYS.test(text)) return null;
  if (WITH_ONE_MARK.test(text)) return text.replace(",", ".");
  const mark = WITH_THOUSANDS.exec(text)?.[1];
  return mark === undefined ? null : text.replaceAll(mark, "").replace(",", ".");
};

/** Says how to write a number for which `toPlainNumber` gives null. */
export const explainUnclear = (text: string): string => {
  const sign = /^\s*-/.test(text) ? "-" : "";
  const [first = "", ...others] = text.replace(/^[\s-]+/, "").split(/\D+/);
  const rest = others.join("");
  return t("Not clear. Type %{whole} or %{decimal}.", {
    whole: Number(`${sign}0${first}${rest}`),
    decimal: Number(`${sign}0${first}.${rest}`),
  });
};

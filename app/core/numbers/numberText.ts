import { t } from "../translator";

const LIKE_OURS: readonly (readonly [RegExp, string])[] = [
  [/[‐-―−ー]/g, "-"],
  [/[。٫]/g, "."],
  [/[、،]/g, ","],
  // Divides thousands in Arabic.
  [/٬/g, "'"],
  // Invisible marks that come along with copied Arabic numbers.
  [/[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g, ""],
];

/** Japanese keyboards have the signs of ours as wide as their letters. */
const toNarrow = (wide: string): string => String.fromCodePoint((wide.codePointAt(0) ?? 0) - 0xfee0);

const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

/** The ten digits of each script follow one another. */
const toOurDigit = (digit: string): string => {
  const code = digit.codePointAt(0) ?? 0;
  let first = code;
  while (isDigit(first - 1)) first -= 1;
  return String((code - first) % 10);
};

/** The digits, signs and marks of other keyboards and copied texts as ours: "−１．５" and "-١٫٥" are "-1.5". */
export const withOurDigits = (text: string): string =>
  LIKE_OURS.reduce((changed, [theirs, ours]) => changed.replaceAll(theirs, ours), text)
    .replaceAll(/[！-～]/g, toNarrow)
    .replaceAll(/(?!\d)\p{Nd}/gu, toOurDigit);

/**
 * Leaves out what stands before or after a number: "$2.50 each" is "2.50". What stands within stays, or "1/2" would be 12.
 * So does a sign like that one behind a number, after which another may still be typed.
 */
export const keepNumeric = (text: string): string =>
  text
    .replace(/^\D+/, (before) => before.replaceAll(/[^.,'’\s-]/g, ""))
    .replace(/\D+$/, (after) => after.replaceAll(/[^.,'’\s/:+*×-]/g, ""));

/** Whether this is a whole number, such as "-5", or may still become one: "-" and nothing at all. */
export const isWhole = (text: string): boolean => /^-?\d*$/.test(text);

/** The same for a number of things, which has no minus. Spaces around it don't matter. */
export const isCount = (text: string): boolean => isWhole(text.trim()) && !text.includes("-");

/**
 * The typed length, such as the width of a label, with a point before its decimals. Many keyboards have a comma for it, and
 * no length reaches a thousand. Null for what is none.
 */
export const toLength = (typed: string): string | null => {
  const text = keepNumeric(typed).trim().replace(",", ".");
  return /^\d*\.?\d*$/.test(text) ? text : null;
};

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

/** As `Number`, but also for what people type: 12.5 for "12,5". */
export const parseNumber = (value: unknown): number => Number(toPlainNumber(String(value)) ?? value);

/** "1 300 mg" are 1300, but "4 125 g pots" are 4 of 125 g. */
const AT_START = /^-?\d*(?:[.,'’]\d+|\s\d{3}(?!\d|\s*\p{L}+\s+\p{L}))*/u;

/** The number with which a text begins as `toPlainNumber` has it: "12.5 oz" for "12,5 oz". An unclear one is left out. */
export const toPlainAmount = (typed: string): string =>
  typed.trim().replace(AT_START, (number) => toPlainNumber(number) ?? "");

/** Says how to write a number for which `toPlainNumber` gives null. */
export const explainUnclear = (text: string): string => {
  const [first = "0", ...others] = text.match(/\d+/g) ?? [];
  const rest = others.join("");
  const sign = /^\s*-/.test(text) ? "-" : "";
  // Where there is only one row of digits, a sign was typed twice or behind it.
  const [whole, decimal] = rest
    ? [`${sign}${first}${rest}`, `${sign}${first}.${rest}`]
    : [first, `-${first}`];
  return t("Not clear. Type %{whole} or %{decimal}.", { whole: Number(whole), decimal: Number(decimal) });
};

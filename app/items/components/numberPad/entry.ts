import { toPlainNumber } from "../../../core/numbers/numberText";

/** What the display shows while a number is typed. */
export interface Entry {
  readonly text: string;
  /** False until the first key, which replaces the earlier value. */
  readonly isDirty: boolean;
  /** A minus or mark at the beginning, which is shown together with the next digit. */
  readonly held: string;
}

export const SIGN = "(-)";
export const KEYS = [
  ["1", "2", "3"],
  ["4", "5", "6"],
  ["7", "8", "9"],
  [SIGN, "0", "."],
] as const;
/** What is only on keyboards. Some people write decimals with the comma, others divide thousands. */
export const MARKS = [",", "-", "/"] as const;
export type PadKey = (typeof KEYS)[number][number] | (typeof MARKS)[number];

const stringifyResult = (value: number | null | undefined): string =>
  value == null || Number.isNaN(Number(value)) ? "" : String(Number(value));

export const startEntry = (value: number | null | undefined): Entry => ({
  text: stringifyResult(value),
  isDirty: false,
  held: "",
});

const append = (text: string, key: PadKey): string => {
  if (key === SIGN) return text.startsWith("-") ? text.slice(1) : `-${text}`;
  // Twice in a row is a slip.
  if (/[.,]$/.test(text) && /[.,]/.test(key)) return text;
  return text === "0" && !/[/-]/.test(key) ? key : text + key;
};

export function numberPress({ text, isDirty, held }: Entry, pressed: PadKey, maxChars: number): Entry {
  // A typed minus is the sign only before the digits, or "3-4" would be -34.
  const key = pressed === "-" && !(isDirty && /\d/.test(text)) ? SIGN : pressed;
  if (!isDirty) {
    const isDigit = /\d/.test(key);
    return { text: isDigit ? key : "", isDirty: true, held: isDigit ? "" : key === SIGN ? "-" : key };
  }
  if (held) {
    const begun = key === SIGN && held === "-" ? "" : held;
    return { text: append(begun, key), isDirty, held: "" };
  }
  const isFull = text.replaceAll(",", "").length >= maxChars && !(key === SIGN && text.startsWith("-"));
  return isFull ? { text, isDirty, held } : { text: append(text, key), isDirty, held };
}

export const clearEntry = (entry: Entry): Entry => ({ ...entry, text: "", held: "" });
export const deleteLast = (entry: Entry): Entry => ({ ...entry, text: entry.text.slice(0, -1), held: "" });

/**
 * The finished number as text: without a point at its end, and 0 when no digit was typed. Null when it is not clear which
 * number is meant.
 */
export const finishEntry = ({ text }: Pick<Entry, "text">): string | null =>
  text !== "" && !/\d/.test(text) ? "0" : (toPlainNumber(text)?.replace(/\.$/, "") ?? null);

export const readNumber = (text: string): number | null =>
  // Turns minus zero into zero.
  text.trim() === "" ? null : Number(text) + 0;

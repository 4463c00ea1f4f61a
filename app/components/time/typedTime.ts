import type { DateTime } from "../../core/time";

const HALF_A_DAY = 12;

/** What somebody has typed so far of a time such as "130", "1:30 pm", "1630" or "16.30". */
export interface TypedTime {
  /** With the sign and letters behind it, if there are some. Nothing else if just the minute is typed. */
  readonly hour: string;
  /** Missing as long as the next digit may belong to the hour. */
  readonly minute?: string;
}

/** Of three digits, the last two are the minute, if there is such a minute. */
const TYPED_TIME = /^[^\d:]*((?:\d(?=[0-5]\d\D*$)|[01]\d|2[0-3]|\d?)\D*)(.*)/;

/** After three digits of a minute, or one above 59, only the last digit counts, since people have begun again. */
const TYPED_MINUTE = /^[0-5]?\d?$|\d$/;

/** Of "am" or "pm". */
const LETTER = /[ap]/i;

export const readTypedTime = (text: string): TypedTime => {
  const [, hour = "", rest = ""] = TYPED_TIME.exec(text) ?? [];
  if (rest === "" && /^[0-2]?$/.test(hour)) return { hour };
  const [letter = ""] = LETTER.exec(rest) ?? [];
  return { hour: hour + letter, minute: TYPED_MINUTE.exec(rest.replaceAll(/\D/g, ""))?.[0] ?? "" };
};

export const hasHour = (typed?: TypedTime): boolean => /\d/.test(typed?.hour ?? "");

/** Whether "a" or "p" was typed, too, which people also mean when they then correct the time. */
export const hasLetter = (typed?: TypedTime): boolean => LETTER.test(typed?.hour ?? "");

export type HalfOfDay = "a" | "p";

export const getHalf = (date: DateTime): HalfOfDay => (date.hour() < HALF_A_DAY ? "a" : "p");

export const getOtherHalf = (date: DateTime): HalfOfDay => (getHalf(date) === "a" ? "p" : "a");

/**
 * The hours of a day that can be meant. "6" is in both halves, "6p", "18" and "06" only in one, and so is what follows a chosen
 * half. Without digits it is the hour that is shown.
 */
export const listHours = (typed: string, shown: number, chosenHalf?: HalfOfDay): readonly number[] => {
  const [digits = ""] = /\d+/.exec(typed) ?? [];
  const hour = Number(digits || shown);
  const letter = typed.toLowerCase().match(/[ap]/g)?.at(-1);
  if (!letter && (hour > HALF_A_DAY || digits.startsWith("0")) && digits) return [hour];
  const morning = hour % HALF_A_DAY;
  const evening = morning + HALF_A_DAY;
  const half = letter ?? chosenHalf;
  if (half) return [half === "a" ? morning : evening];
  return digits ? [morning, evening] : [hour];
};

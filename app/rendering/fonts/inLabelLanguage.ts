import { type DateTime, inTextLanguage } from "../../core/time";
import { forEverybody } from "../../core/time/forEverybody";
import { getTextLanguage, inEnglish } from "../../core/translator";
import { findFontWith, hasDefaultFont } from "./fontCache";

const hasFontFor = (text: string): boolean =>
  (text.match(/\S/gu) ?? []).every((letter) => findFontWith(letter.codePointAt(0) ?? 0) !== undefined);

/** A text in the application's language, or in English where no font of the labels has all its letters and marks. */
export function inLabelLanguage(write: () => string): string {
  const text = write();
  return getTextLanguage() === "en" || !hasDefaultFont() || hasFontFor(text) ? text : inEnglish(write);
}

/** Lot codes of food have the day of the year. The library can count it, but has no letters for it. */
const fillDayOfYear = (date: DateTime, pattern: string): string =>
  pattern.replace(/\[[^\]]+]|D{3,4}/g, (code) =>
    code.startsWith("[") ? code : String(date.dayOfYear()).padStart(code === "DDDD" ? 3 : 0, "0"),
  );

export const formatLabelDate = (date: DateTime, pattern: string): string =>
  inLabelLanguage(() => forEverybody(inTextLanguage(date)).format(fillDayOfYear(date, pattern)));

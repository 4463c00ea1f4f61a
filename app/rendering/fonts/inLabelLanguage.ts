import { type DateTime, inTextLanguage } from "../../core/time";
import { getTextLanguage, inEnglish } from "../../core/translator";
import { findFontWith, hasDefaultFont } from "./fontCache";

const hasFontFor = (text: string): boolean =>
  (text.match(/\S/gu) ?? []).every((letter) => findFontWith(letter.codePointAt(0) ?? 0) !== undefined);

/** A text in the application's language, or in English where no font of the labels has all its letters and marks. */
export function inLabelLanguage(write: () => string): string {
  const text = write();
  return getTextLanguage() === "en" || !hasDefaultFont() || hasFontFor(text) ? text : inEnglish(write);
}

export const formatLabelDate = (date: DateTime, pattern: string): string =>
  inLabelLanguage(() => inTextLanguage(date).format(pattern));

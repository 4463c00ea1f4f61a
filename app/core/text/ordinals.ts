import { getTranslationLanguage } from "../translator";

const ENDINGS: Readonly<Record<number, string | undefined>> = { 1: "st", 2: "nd", 3: "rd" };

const inEnglish = (n: number): string => {
  const isTeen = n % 100 >= 11 && n % 100 <= 13;
  return `${n}${(!isTeen && ENDINGS[n % 10]) || "th"}`;
};

const FORMS: Readonly<Record<string, (n: number) => string>> = {
  es: (n) => `${n}.º`,
  "zh-cn": (n) => `第${n}`,
};

/** "3rd", in the language of the application. */
export const getOrdinalNumber = (n: number): string => (FORMS[getTranslationLanguage()] ?? inEnglish)(n);

import { getTranslationLanguage } from "../translator";

const ENDINGS: Readonly<Record<number, string | undefined>> = { 1: "st", 2: "nd", 3: "rd" };

const inEnglish = (n: number): string => {
  const isTeen = n % 100 >= 11 && n % 100 <= 13;
  return `${n}${(!isTeen && ENDINGS[n % 10]) || "th"}`;
};

const withPoint = (n: number): string => `${n}.`;

const FORMS: Readonly<Record<string, (n: number) => string>> = {
  ar: String,
  cs: withPoint,
  de: withPoint,
  es: (n) => `${n}.º`,
  fi: withPoint,
  fr: (n) => (n === 1 ? "1er" : `${n}e`),
  it: (n) => `${n}º`,
  ja: String,
  ko: String,
  nl: (n) => `${n}e`,
  pl: withPoint,
  ru: (n) => `${n}-й`,
  sv: (n) => `${n}:${[1, 2].includes(n % 10) && ![11, 12].includes(n % 100) ? "a" : "e"}`,
  "zh-cn": (n) => `第${n}`,
};

/** "3rd", in the language of the application. */
export const getOrdinalNumber = (n: number): string => (FORMS[getTranslationLanguage()] ?? inEnglish)(n);

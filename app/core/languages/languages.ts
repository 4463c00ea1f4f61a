import { t } from "../translator";

interface Language {
  /** In the language itself. */
  readonly native: string;
  /** In the language that the application shows now. */
  readonly getTranslation: () => string;
}

export const LANGUAGES = {
  cs: { native: "čeština", getTranslation: () => t("Czech") },
  de: { native: "Deutsch", getTranslation: () => t("German") },
  en: { native: "English", getTranslation: () => t("English") },
  "en-us": { native: "English (United States)", getTranslation: () => t("English (United States)") },
  "en-gb": { native: "English (United Kingdom)", getTranslation: () => t("English (United Kingdom)") },
  es: { native: "Español", getTranslation: () => t("Spanish") },
  fi: { native: "Suomalainen", getTranslation: () => t("Finnish") },
  fr: { native: "Français", getTranslation: () => t("French") },
  it: { native: "Italiano", getTranslation: () => t("Italian") },
  ja: { native: "日本語", getTranslation: () => t("Japanese") },
  nl: { native: "Nederlands", getTranslation: () => t("Dutch") },
  pl: { native: "Polskie", getTranslation: () => t("Polish") },
  pt: { native: "Português", getTranslation: () => t("Portuguese") },
  ru: { native: "русский", getTranslation: () => t("Russian") },
  "zh-cn": { native: "简体中文", getTranslation: () => t("Chinese Simplified") },
  zh: { native: "中文", getTranslation: () => t("Chinese") },
  ar: { native: "عربى", getTranslation: () => t("Arabic") },
  sv: { native: "svenska", getTranslation: () => t("Swedish") },
  ko: { native: "한국어", getTranslation: () => t("Korean") },
} as const satisfies Readonly<Record<string, Language>>;

/** The languages that people can choose, in the order in which they are offered. */
export const SUPPORTED_LANGUAGES = {
  ENGLISH: { code: "en" },
  SPANISH: { code: "es" },
  FRENCH: { code: "fr" },
  GERMAN: { code: "de" },
  ITALIAN: { code: "it" },
  DUTCH: { code: "nl" },
  POLISH: { code: "pl" },
  CZECH: { code: "cs" },
  FINNISH: { code: "fi" },
  SWEDISH: { code: "sv" },
  RUSSIAN: { code: "ru" },
  ARABIC: { code: "ar" },
  CHINESE_SIMPLIFIED: { code: "zh-cn" },
  JAPANESE: { code: "ja" },
  KOREAN: { code: "ko" },
} as const satisfies Readonly<Record<string, { readonly code: keyof typeof LANGUAGES }>>;

export type SupportedLanguage = (typeof SUPPORTED_LANGUAGES)[keyof typeof SUPPORTED_LANGUAGES]["code"];

const codes: readonly SupportedLanguage[] = Object.values(SUPPORTED_LANGUAGES).map(({ code }) => code);

interface LanguageOption {
  readonly value: SupportedLanguage;
  readonly label: string;
  readonly details: string;
}

/** As people choose among them: each finds their own, and whoever helps them reads what it is called here. */
export const getLanguageOptions = (offered = codes): readonly LanguageOption[] =>
  offered.map((value) => ({
    value,
    label: LANGUAGES[value].native,
    details: LANGUAGES[value].getTranslation(),
  }));

/** English is for everybody whose language isn't known. */
export const getLanguageText = (code: string | null | undefined): string =>
  (Object.entries(LANGUAGES).find(([known]) => known === code)?.[1] ?? LANGUAGES.en).getTranslation();

/** The language that serves a device's or person's tag best: "es-MX" gets Spanish, an unknown one English. */
export const getSupportedLanguage = (tag: string | null | undefined): SupportedLanguage => {
  const [language = ""] = (tag ?? "").toLowerCase().split(/[-_]/);
  return codes.find((code) => code.split("-")[0] === language) ?? "en";
};

import { locale } from "../../platform/locale";
import { logGeneral } from "../logging";
import { loadDateLanguage, setDateLanguage } from "../time";
import { getTranslationLanguage, setTranslationTable, type TranslationTable } from "../translator";
import { getSupportedLanguage, type SupportedLanguage } from "./languages";

type Tables = Readonly<
  Record<Exclude<SupportedLanguage, "en">, () => Promise<{ readonly default: TranslationTable }>>
>;

/** The English texts stand in the code. */
const tables: Tables = {
  ar: () => import("./tables/ar.json"),
  cs: () => import("./tables/cs.json"),
  de: () => import("./tables/de.json"),
  es: () => import("./tables/es.json"),
  fi: () => import("./tables/fi.json"),
  fr: () => import("./tables/fr.json"),
  it: () => import("./tables/it.json"),
  ja: () => import("./tables/ja.json"),
  ko: () => import("./tables/ko.json"),
  nl: () => import("./tables/nl.json"),
  pl: () => import("./tables/pl.json"),
  ru: () => import("./tables/ru.json"),
  sv: () => import("./tables/sv.json"),
  "zh-cn": () => import("./tables/zh-cn.json"),
};

let wanted: SupportedLanguage = "en";

/**
 * Shows texts and dates in a language; without one, in the device's. Its data is loaded at its first use. Where that
 * fails, everything stays as it was: a screen in another language serves better than none.
 */
export const setAppLanguage = async (language?: string | null): Promise<void> => {
  const code = getSupportedLanguage(language || locale.languages()[0]);
  wanted = code;
  if (code === getTranslationLanguage()) return;
  try {
    const [table] = await Promise.all([code === "en" ? undefined : tables[code](), loadDateLanguage(code)]);
    // Somebody else may have signed in meanwhile.
    if (wanted !== code) return;
    setDateLanguage(code);
    locale.setShownLanguage(code);
    setTranslationTable(code, table?.default ?? {});
  } catch (error) {
    logGeneral.error("SET_APP_LANGUAGE_ERROR", error, { code });
  }
};

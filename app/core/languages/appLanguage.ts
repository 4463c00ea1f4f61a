import { locale } from "../../platform/locale";
import { logGeneral } from "../logging";
import { loadDateLanguage, setDateLanguage } from "../time";
import { getTranslationLanguage, setTranslationTable, type TranslationTable } from "../translator";
import { getSupportedLanguage, type SupportedLanguage } from "./languages";

/** One entry for each language whose texts are translated. The English ones stand in the code. */
const tables: Partial<Record<SupportedLanguage, () => Promise<{ readonly default: TranslationTable }>>> = {};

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
    const [table] = await Promise.all([tables[code]?.(), loadDateLanguage(code)]);
    // Somebody else may have signed in meanwhile.
    if (wanted !== code) return;
    setDateLanguage(code);
    locale.setShownLanguage(code);
    setTranslationTable(code, table?.default ?? {});
  } catch (error) {
    logGeneral.error("SET_APP_LANGUAGE_ERROR", error, { code });
  }
};

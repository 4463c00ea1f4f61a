import { useSyncExternalStore } from "react";
import { getTextLanguage, getTranslationLanguage, onLanguageChange } from "../core/translator";

/** Draws a component again when the application changes its language. */
export const useTranslationListener = (): string => {
  // Its texts can come after the language itself.
  useSyncExternalStore(onLanguageChange, getTextLanguage);
  return useSyncExternalStore(onLanguageChange, getTranslationLanguage);
};

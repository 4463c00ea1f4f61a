import { useSyncExternalStore } from "react";
import { getTranslationLanguage, onLanguageChange } from "../core/translator";

/** Draws a component again when the application changes its language. */
export const useTranslationListener = (): string =>
  useSyncExternalStore(onLanguageChange, getTranslationLanguage);

export { setAppLanguage } from "./appLanguage";
export {
  getLanguageOptions,
  getLanguageText,
  getSupportedLanguage,
  LANGUAGES,
  SUPPORTED_LANGUAGES,
  type SupportedLanguage,
} from "./languages";
export { parallelTranslationsResolver, type ResolvedContent, updateSettings } from "./parallelTranslations";

export { setAppLanguage } from "./appLanguage";
export { getSupportedLanguage, LANGUAGES, SUPPORTED_LANGUAGES, type SupportedLanguage } from "./languages";
export { parallelTranslationsResolver, updateSettings } from "./parallelTranslations";

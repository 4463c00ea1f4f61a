import { SUPPORTED_LANGUAGES, type SupportedLanguage } from "../../core/languages";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";

/** Languages that a company only has if it asks for them. */
const ADDITIONAL: readonly SupportedLanguage[] = ["cs", "fi", "it", "ja", "ko", "nl", "pl", "ru", "de", "sv"];

export const selectShouldShowDutchAndCzech = selectFeatureToggleEnabled("DUTCH_AND_CZECH");
export const selectHasArabic = selectFeatureToggleEnabled("ARABIC");

export const getOfferedLanguages = (
  hasDutchCzech: boolean,
  hasArabic: boolean,
): readonly SupportedLanguage[] =>
  Object.values(SUPPORTED_LANGUAGES)
    .map(({ code }) => code)
    .filter((code) => (hasDutchCzech || !ADDITIONAL.includes(code)) && (hasArabic || code !== "ar"));

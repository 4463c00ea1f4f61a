import { useSelector } from "react-redux";
import { selectCurrentLanguages, selectLanguageSettings } from "../../core/i18n";
import { selectIsParallelTranslationsEnabled } from "../../settings/state/selectors";
import { type ParallelTexts, resolveTexts, type Translation } from "./texts";

/** In which languages the texts of lists are shown: one, or two side by side. */
export const useContentLanguages = (): readonly string[] => {
  const languages = useSelector(selectCurrentLanguages);
  return useSelector(selectIsParallelTranslationsEnabled) ? languages : languages.slice(0, 1);
};

/** What a template says, in the languages of the content. */
export const useContentTexts = (
  text: string | null | undefined,
  translations: readonly Translation[] | null | undefined,
): ParallelTexts => {
  const [first, second] = useContentLanguages();
  const { company } = useSelector(selectLanguageSettings);
  return resolveTexts({ text, translations, first, second, company });
};

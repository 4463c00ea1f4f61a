import { useSelector } from "react-redux";
import { selectCurrentLanguages } from "../../state/i18n";
import { selectIsParallelTranslationsEnabled } from "../../state/settings/selectors";

/** In which languages the texts of lists are asked for: one, or two that stand side by side. */
export const useContentLanguages = (): readonly string[] => {
  const languages = useSelector(selectCurrentLanguages);
  return useSelector(selectIsParallelTranslationsEnabled) ? languages : languages.slice(0, 1);
};

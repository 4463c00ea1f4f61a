import { useSelector } from "react-redux";
import { selectCurrentLanguages } from "../../state/i18n";
import { selectIsParallelTranslationsEnabled } from "../../state/settings/selectors";

/** The languages in which the texts of lists are shown: one, or two side by side. */
export const useContentLanguages = (): readonly string[] => {
  const languages = useSelector(selectCurrentLanguages);
  return useSelector(selectIsParallelTranslationsEnabled) ? languages : languages.slice(0, 1);
};

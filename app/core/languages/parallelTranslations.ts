import { logGeneral } from "../logging";

interface Localization {
  readonly languageCode: string;
  readonly localizedText?: string | null;
}

export interface ResolvedContent {
  readonly primary: string;
  readonly secondary?: string;
}

interface LocalizedContent {
  /** In the company's language. */
  readonly defaultContent: string;
  readonly localizations?: readonly Localization[] | null;
}

interface ContentLanguages {
  readonly parallelTranslationsEnabled?: boolean;
  readonly companyLanguage?: string | null;
  /** The first is the one to read, the second stands beside it. */
  readonly currentLanguages?: readonly string[];
}

let settings: ContentLanguages = {};

export const updateSettings = ({ currentLanguages, ...others }: ContentLanguages): void => {
  settings = { ...others, currentLanguages: currentLanguages ?? settings.currentLanguages };
};

const findLocalization = (
  localizations: readonly Localization[] | null | undefined,
  languageCode: string | undefined,
): Localization | undefined =>
  localizations?.find((localization) => localization.languageCode === languageCode);

/** A text that people wrote for their lists, in the one or two languages in which it is shown now. */
export const parallelTranslationsResolver = ({
  defaultContent,
  localizations,
}: LocalizedContent): ResolvedContent => {
  const { parallelTranslationsEnabled, companyLanguage, currentLanguages } = settings;
  if (!currentLanguages) {
    logGeneral.log("CurrentLanguage", { currentLanguages, companyLanguage });
    return { primary: defaultContent };
  }
  const own = companyLanguage ? [{ languageCode: companyLanguage, localizedText: defaultContent }] : [];
  const all = [...(localizations ?? []), ...own];
  const textIn = (languageCode?: string) => findLocalization(all, languageCode)?.localizedText || undefined;

  const primary = textIn(currentLanguages[0]) ?? defaultContent;
  if (!parallelTranslationsEnabled) return { primary };
  const secondary = textIn(currentLanguages[1]) ?? (primary === defaultContent ? undefined : defaultContent);
  return secondary === undefined ? { primary } : { primary, secondary };
};

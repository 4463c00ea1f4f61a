import { parallelTranslationsResolver, type ResolvedContent } from "../../core/languages";

interface Translation {
  readonly languageCode?: string | null;
  readonly localizedText?: string | null;
}

/** What a template says in the reader's language, and where two are wanted in the second one too. */
export const getTexts = (
  text: string | null | undefined,
  translations: readonly Translation[] | null | undefined,
): ResolvedContent => {
  const { primary, secondary } = parallelTranslationsResolver({
    defaultContent: text ?? "",
    localizations: translations?.map(({ languageCode, localizedText }) => ({
      languageCode: languageCode ?? "",
      localizedText,
    })),
  });
  // Nobody wants to read the same words twice.
  return secondary === undefined || secondary === primary ? { primary } : { primary, secondary };
};

/** The title of this run and in parentheses that of the template, which a process goes without. */
export const createListInstanceHeaderText = (
  instanceTitle: string | null | undefined,
  templateTitle: string,
  listType?: string | null,
): string => {
  if (!instanceTitle?.trim()) return templateTitle;
  return listType === "LOG" || !templateTitle || instanceTitle === templateTitle
    ? instanceTitle
    : `${instanceTitle} (${templateTitle})`;
};

import { parallelTranslationsResolver, type ResolvedContent } from "../../core/languages";

interface Translation {
  readonly languageCode?: string | null;
  readonly localizedText?: string | null;
}

/** A text of a template in the reader's language, and in a second one if the reader wants two. */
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
  // Leaves out a second text that is the same.
  return secondary === undefined || secondary === primary ? { primary } : { primary, secondary };
};

/** The title of the list, with that of its template in parentheses. For a process the latter is left out. */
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

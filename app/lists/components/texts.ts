interface Translation {
  readonly localizedText?: string | null;
}

/** What a template says, in the language of the content where it has been translated. */
export const getLocalizedText = (
  text: string | null | undefined,
  translations: readonly Translation[] | null | undefined,
): string => translations?.find(({ localizedText }) => localizedText?.trim())?.localizedText ?? text ?? "";

export interface ParallelTexts {
  readonly primary: string;
  /** The same in the reader's second language. */
  readonly secondary?: string;
}

export const getTexts = (
  text: string | null | undefined,
  translations: readonly Translation[] | null | undefined,
): ParallelTexts => ({ primary: getLocalizedText(text, translations) });

/** The title of this run and in parentheses that of the template, which a process goes without. */
export const createListInstanceHeaderText = (
  instanceTitle: string | null | undefined,
  templateTitle: string,
  listType?: string | null,
): string => {
  if (!instanceTitle?.trim()) return templateTitle;
  return listType === "LOG" || instanceTitle === templateTitle
    ? instanceTitle
    : `${instanceTitle} (${templateTitle})`;
};

export interface Translation {
  readonly languageCode?: string | null;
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

interface Content {
  readonly text: string | null | undefined;
  readonly translations: readonly Translation[] | null | undefined;
  readonly first?: string;
  /** Where texts are shown in two languages. */
  readonly second?: string;
  /** The language of `text`. */
  readonly company?: string | null;
}

/** Without a translation it is the text itself, which never stands there twice. */
export const resolveTexts = ({ text, translations, first, second, company }: Content): ParallelTexts => {
  const original = text ?? "";
  const find = (language: string): string =>
    translations?.find(
      ({ languageCode, localizedText }) => languageCode === language && localizedText?.trim(),
    )?.localizedText ?? (language === company ? original : "");
  const primary = (first && find(first)) || original;
  if (!second) return { primary };
  const secondary = find(second) || original;
  return secondary === primary ? { primary } : { primary, secondary };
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

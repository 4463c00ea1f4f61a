import { logGeneral } from "../core/logging";
import { getTranslationLanguage } from "../core/translator";
import type { SupportArticleId } from "./articleIds";

/** One article in one language, as the database has it. */
interface ArticleRow {
  readonly id: string;
  readonly locale?: string | null;
  readonly name?: string | null;
  /** Separated by commas. */
  readonly tags?: string | null;
  readonly url?: string | null;
}

interface SupportArticle extends Omit<ArticleRow, "tags"> {
  readonly tags: readonly string[];
  /** Shows it above the screen. */
  readonly open: () => void;
}

/** What there is no article for has no entry. */
export type SupportArticleMap = Readonly<Partial<Record<SupportArticleId, SupportArticle>>>;

/** Each article in the language of the screens, else in English. */
export const buildSupportArticleMap = (
  rows: readonly ArticleRow[] | null | undefined,
  openWebView: (uri: string) => void,
): SupportArticleMap => {
  const language = getTranslationLanguage() || "en";
  const chosen = new Map<string, SupportArticle>();
  for (const { tags, ...row } of rows ?? []) {
    if (row.locale !== language && (row.locale !== "en" || chosen.has(row.id))) continue;
    const article = { ...row, tags: tags?.split(",") ?? [] };
    chosen.set(row.id, {
      ...article,
      open() {
        logGeneral("SUPPORT_LINK_OPENED", article);
        openWebView(row.url ?? "");
      },
    });
  }
  return Object.fromEntries(chosen);
};

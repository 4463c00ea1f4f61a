import { logGeneral } from "../core/logging";
import { getTranslationLanguage } from "../core/translator";
import type { SupportArticleId } from "./articleIds";

/** A help article in one language, as in the database. */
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
  /** Shows the article above the screen. */
  readonly open: () => void;
}

/** Articles that don't exist have no entry. */
export type SupportArticleMap = Readonly<Partial<Record<SupportArticleId, SupportArticle>>>;

/** The articles in the language of the screens, or in English. */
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

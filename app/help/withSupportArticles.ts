/*
 * Loads the help articles with the given ids as a live query and turns the rows into a map whose
 * entries can open their article in a web view. The map is memoized, so it stays the same object
 * until the rows, the opener or the language change.
 */
import { useMemo } from "react";
import { graphql } from "react-relay";
import { useTranslationListener } from "../components";
import { useWebView } from "../components/WebView/useWebView";
import { useLiveQuery } from "../graphql/client";
import type { withSupportArticles_Query } from "./__generated__/withSupportArticles_Query.graphql";
import type { SupportArticleId } from "./articleIds";
import { buildSupportArticleMap, type SupportArticleMap } from "./articleMap";

const articlesQuery = graphql`
  query withSupportArticles_Query($filter: SupportArticlesFilter) {
    supportArticles(filter: $filter) {
      id
      locale
      name
      tags
      url
    }
  }
`;

/** The help articles of a screen: `supportArticles[id]?.open()` shows one. */
export const useSupportArticles = (
  ...supportArticleIds: readonly [SupportArticleId, ...SupportArticleId[]]
): SupportArticleMap => {
  // Not passed to the builder, but listed as a dependency: otherwise a change of language would
  // keep the old map while the rows stay the same.
  const language = useTranslationListener();
  const openWebView = useWebView();
  const { data } = useLiveQuery<withSupportArticles_Query>(articlesQuery, { filter: { supportArticleIds } });
  const rows = data?.supportArticles;
  // oxlint-disable-next-line react/exhaustive-deps -- the map is in that language
  return useMemo(() => buildSupportArticleMap(rows, openWebView), [rows, openWebView, language]);
};

/*
 * Checks which language of an article is chosen and how its tags are split, using rows that share
 * one id and differ in their locale.
 */
import { afterEach, expect, test, vi } from "vitest";
import { setTranslationTable } from "../core/translator";
import { buildSupportArticleMap } from "./articleMap";

const row = (locale: string, tags: string | null = null) => ({
  id: "PRINTER_SETUP",
  locale,
  tags,
  url: `https://help.example/${locale}`,
});
const openedIn = (language: string, ...locales: readonly string[]) => {
  setTranslationTable(language, {});
  const openWebView = vi.fn<(uri: string) => void>();
  buildSupportArticleMap(
    locales.map((locale) => row(locale)),
    openWebView,
  ).PRINTER_SETUP?.open();
  return openWebView.mock.calls.map(([uri]) => uri.split("/").at(-1));
};
afterEach(() => setTranslationTable("en", {}));

test.each([
  ["en", ["fr", "en"], ["en"]],
  ["fr", ["fr", "en"], ["fr"]],
  ["fr", ["en", "fr"], ["fr"]],
  ["fr", ["de", "en"], ["en"]],
  ["fr", ["de"], []],
  ["fr", [], []],
])("somebody who reads %s finds of %j the article in %j", (language, locales, expected) => {
  expect(openedIn(language, ...locales)).toEqual(expected);
});

test("tags are what stands between the commas", () => {
  const tagsOf = (tags: string | null) =>
    buildSupportArticleMap([row("en", tags)], () => {}).PRINTER_SETUP?.tags;
  // Spaces are kept, and an empty text gives one empty tag, whereas null gives none.
  expect(["printer, wifi", "", null].map(tagsOf)).toEqual([["printer", " wifi"], [""], []]);
});

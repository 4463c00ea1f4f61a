import { expect, test } from "vitest";
import { resolveTexts } from "./texts";

const spanish = { languageCode: "es", localizedText: "Sopa" };

test.each([
  ["the text itself without a translation", "de", undefined, { primary: "Soup" }],
  ["its translation", "es", undefined, { primary: "Sopa" }],
  ["the original beside a translation", "es", "fr", { primary: "Sopa", secondary: "Soup" }],
  ["a translation beside the original", "en", "es", { primary: "Soup", secondary: "Sopa" }],
  ["no text twice", "de", "fr", { primary: "Soup" }],
])("people read %s", (_name, first, second, texts) => {
  expect(resolveTexts({ text: "Soup", translations: [spanish], first, second, company: "en" })).toEqual(
    texts,
  );
});

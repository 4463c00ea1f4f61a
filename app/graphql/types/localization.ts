import { children, column, common, related, type TypeMapping } from "../execution/mapping";
import { anyOf, sql } from "../execution/sql";
import type { Arguments } from "../schema/inputs";

/** The texts of the row's localization set in the languages asked for. */
export const localizedTexts = related<Arguments["ItemTemplate"]["localizedTexts"]>(
  (row, text, { args }) =>
    sql`${text}.localizationSetId = ${row}.localizationSetId AND ${text}.active = 1 AND ${text}.languageId IN ${anyOf(args.languageCodes ?? [])}`,
);

export const localizationTypes = {
  LocalizationSet: {
    table: "LocalizationSet",
    rawId: true,
    fields: { ...common, localizedText: children("localizationSetId") },
  },
  LocalizationText: {
    table: "LocalizationText",
    key: ["localizationSetId", "languageId"],
    fields: { ...common, languageCode: column("languageId") },
  },
} satisfies Record<string, TypeMapping>;

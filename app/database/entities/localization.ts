/*
 * Declares the translations of texts: a `localizationSetId` in another table, together with a
 * language, leads to one text.
 */
import { entity, int, text } from "./declare";

/** One text that has translations. */
export const LocalizationSet = entity("LocalizationSet", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    exportDescription: text(),
    companyId: text(),
    locationId: text(),
    createTime: int(),
    updateTime: int(),
    active: int(),
    syncedTime: int(),
  },
});

/**
 * The key allows one text for each language of a set; a missing language simply has no row.
 */
export const LocalizationText = entity("LocalizationText", {
  sync: "both",
  columns: {
    localizationSetId: text({ key: true }),
    languageId: text({ key: true }),
    localizedText: text(),
    companyId: text(),
    createTime: int(),
    updateTime: int(),
    active: int(),
    syncedTime: int(),
  },
});

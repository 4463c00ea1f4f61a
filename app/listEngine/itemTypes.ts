import { enumOf } from "../core/records/enumOf";

/** The types of items by the names that operations give them. SQL compares the stored codes of `ItemType`. */
export const ITEM_TYPES = enumOf(
  "CHECKMARK",
  "SUBTITLE",
  "RATING_1_5",
  "RATING_1_10",
  "SHORT_ENTRY",
  "FREE_RESPONSE",
  "MEASUREMENT",
  "YES_NO",
  "SIGNATURE",
  "TEXT",
  "MULTIPLE_CHOICE",
  "EMPLOYEE",
  /** Never stored; screens take it for EMPLOYEE. */
  "PERSON",
  "DATE",
  "TIME",
  "DATE_TIME",
  "QR_CODE",
  "BARCODE",
  "PHOTO",
  "SUB_LIST",
  "RATING_CUSTOM",
  "FORMULA",
  "STOPWATCH",
  "NUMBER",
  "ASSETS",
);
export type ItemTypeName = keyof typeof ITEM_TYPES;

/** The field that has the answer of a scored item, and the field of a score that it is compared with. */
export const ITEM_SCORE_MAP = {
  YES_NO: { resultKey: "resultDouble", scoreKey: "resultDouble" },
  RATING_1_5: { resultKey: "resultDouble", scoreKey: "resultDouble" },
  RATING_1_10: { resultKey: "resultDouble", scoreKey: "resultDouble" },
  MULTIPLE_CHOICE: { resultKey: "resultItemOption.id", scoreKey: "itemOption.id" },
} as const;

import { enumOf } from "../core/records/enumOf";
import { ItemTypeEnum } from "../database/entities/itemTemplates";

const storedTypes = Object.keys(ItemTypeEnum) as readonly (keyof typeof ItemTypeEnum)[];

/**
 * The types of items by their names in operations. PERSON is never stored, and screens take it for EMPLOYEE. SQL compares the
 * numbers of `ItemType`.
 */
export const ITEM_TYPES = enumOf(...storedTypes, "PERSON");
export type ItemTypeName = keyof typeof ITEM_TYPES;

/** The field that has the answer of a scored item, and the field of a score that it is compared with. */
export const ITEM_SCORE_MAP = {
  YES_NO: { resultKey: "resultDouble", scoreKey: "resultDouble" },
  RATING_1_5: { resultKey: "resultDouble", scoreKey: "resultDouble" },
  RATING_1_10: { resultKey: "resultDouble", scoreKey: "resultDouble" },
  MULTIPLE_CHOICE: { resultKey: "resultItemOption.id", scoreKey: "itemOption.id" },
} as const;
